import { createAction } from '@reduxjs/toolkit';
import type { TimeSlot } from './scheduleTypes';

export const updateSlotData = createAction<{ timeslot: TimeSlot }>('schedule/updateSlotData');
export const deleteTimeSlot = createAction<{ id: string }>('schedule/deleteTimeSlot');

/*
 * Slot actions in a module of their own: the slice imports the operations, so operations that took
 * these from the slice would close an import cycle.
 */
import { createAction } from '@reduxjs/toolkit';
import type { TimeSlot, TimeSlotChanges } from './scheduleTypes';

type SavedSlot = { scheduleId: string; timeslot: TimeSlot; changes: TimeSlotChanges };

export const updateSlotData = createAction<{ timeslot: TimeSlot }>('schedule/updateSlotData');
export const slotSaved = createAction<SavedSlot>('schedule/slotSaved');
export const deleteTimeSlot = createAction<{ id: string }>('schedule/deleteTimeSlot');

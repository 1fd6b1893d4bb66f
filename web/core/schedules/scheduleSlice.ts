/*
 * Holds the open schedule, its slots and the slots of other schedules loaded so far. `openId` is
 * set when a load starts, and a response changes the visible schedule only if it belongs to that
 * id. Slot changes of each kind go through `takeSlots`, which keeps `slotsById` and the visible
 * `timeslots` in step; a reducer that wrote to just one of them would let the two drift apart.
 */
import { createSlice, original, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad } from '../store/followLoad';
import { reuseEqual } from '../store/reuseEqual';
import { deleteTimeSlot, slotSaved, updateSlotData } from './scheduleActions';
import { fetchSchedule, refresh, refreshSchedule, refreshTimeslots } from './scheduleOperations';
import type { Schedule, ScheduleState, TimeSlot } from './scheduleTypes';

/**
 * `loading` is true from the start and again after `close`. As long as it is,
 * selectNeedsTimeslotTimezoneSync returns false.
 */
const initialState: ScheduleState = {
  timeslots: [],
  slotsById: {},
  schedule: null,
  openId: null,
  loading: true,
  isShiftedLayout: false,
  loads: {},
};

/**
 * Leaves `slotsById` alone, because the player may still need the slots of a schedule that is no
 * longer open.
 */
function close(state: ScheduleState) {
  state.schedule = null;
  state.timeslots = [];
  state.openId = null;
  state.loading = true;
  state.loads = {};
}

/** Keeps unchanged slots as the same objects, so that their components don't re-render. */
function takeSlots(state: ScheduleState, id: string | null, read: TimeSlot[]) {
  // `original` returns the state from before this reducer ran, so the old slots are compared as
  // plain objects and not as Immer drafts.
  const slots = reuseEqual(original(state)?.slotsById[id ?? ''], read);
  if (id) state.slotsById[id] = slots;
  if (state.openId === id) state.timeslots = slots;
}

/** When an edit is saved, another schedule may already be open. */
const isSlotOfOpenSchedule = ({ timeslots }: ScheduleState, slotId: string) =>
  timeslots.some(({ id }) => id === slotId);

export const scheduleSlice = createSlice({
  name: 'schedule',
  initialState,
  reducers: {
    toggleShiftedLayout(state) {
      state.isShiftedLayout = !state.isShiftedLayout;
    },
    setShiftedLayout(state, { payload }: PayloadAction<boolean>) {
      state.isShiftedLayout = payload;
    },
    setSchedule(state, { payload: { schedule } }: PayloadAction<{ schedule: Schedule | null }>) {
      if (!schedule) return close(state);
      state.schedule = schedule;
      state.openId = schedule.id;
    },
    updateSchedule(state, { payload: { schedule } }: PayloadAction<{ schedule: Schedule }>) {
      // An update for a schedule that isn't open is ignored.
      if (state.openId === schedule.id) state.schedule = schedule;
    },
  },
  extraReducers(builder) {
    followLoad(builder, fetchSchedule, 'schedule', {
      flag: 'loading',
      pending(state, { meta }) {
        // The previous schedule must not stay visible while the new one is loading, or if that fails.
        if (state.openId !== meta.arg) close(state);
        // Has to follow `close`, which clears it. If the open schedule is loaded again, `close` is
        // skipped and its content stays visible.
        state.openId = meta.arg;
      },
      fulfilled(state, { meta, payload }) {
        // If A and then B are requested, a late response for A fails this check: its slots still
        // go to `slotsById`, but the page keeps showing B.
        if (state.openId === meta.arg) state.schedule = payload.schedule;
        takeSlots(state, meta.arg, payload.timeslots);
      },
    });
    builder
      .addCase(refresh.fulfilled, (state, { meta, payload }) => {
        // Unlike `fetchSchedule`, a refresh has no pending case here, so the present content stays
        // until the new one arrives.
        if (state.openId === meta.arg) state.schedule = payload.schedule;
        takeSlots(state, meta.arg, payload.timeslots);
      })
      .addCase(updateSlotData, (state, { payload: { timeslot } }) => {
        if (!isSlotOfOpenSchedule(state, timeslot.id)) return;
        // The slot keeps its position in the list.
        const slots = state.timeslots.map(slot => (slot.id === timeslot.id ? timeslot : slot));
        takeSlots(state, state.openId, slots);
      })
      .addCase(slotSaved, (state, { payload: { scheduleId, timeslot, changes } }) => {
        const slots = state.slotsById[scheduleId] ?? [];
        // A slot that is already held takes precedence over the one in the action, which is the
        // base only if the schedule's list doesn't contain it.
        const held = slots.find(({ id }) => id === timeslot.id) ?? timeslot;
        // The saved slot moves to the end: saving a in [a, b] gives [b, a with its changes].
        // Comparing by identity works because `held` comes from the same list.
        takeSlots(state, scheduleId, [...slots.filter(slot => slot !== held), { ...held, ...changes }]);
      })
      .addCase(deleteTimeSlot, (state, { payload }) => {
        if (!isSlotOfOpenSchedule(state, payload.id)) return;
        takeSlots(
          state,
          state.openId,
          state.timeslots.filter(({ id }) => id !== payload.id),
        );
      })
      .addCase(refreshSchedule.fulfilled, (state, { meta, payload }) => {
        if (state.openId === meta.arg) state.schedule = payload;
      })
      .addCase(refreshTimeslots.fulfilled, (state, { meta, payload }) => {
        takeSlots(state, meta.arg, payload);
      });
  },
});

export const scheduleActions = scheduleSlice.actions;

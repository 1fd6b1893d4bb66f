/*
 * Serves schedules, which the routes call calendars, and the time slots in them. Slots are stored
 * apart from their schedule and point to it by scheduleId, so deleting or duplicating a schedule
 * has to handle its slots as well. Changes to a schedule or its slots pass through editSchedule,
 * which checks the permission and raises the version. New and changed slots are stored by
 * keepSlot.
 */
import { hasPermission, maySee } from '../ownership';
import { findOr404, type SignedInRequest, type Routes } from '../http/request';
import { allOf, filled, text } from '../http/fields';
import { refuse } from '../http/refusal';
import { completeStep } from '../guide';
import { allowOnZones, forbidEverywhere, libraryOf } from '../library';
import { fullName } from '../people';
import { showSchedule, showSlot } from '../present';
import { slot } from '../requests';
import type { StoredSchedule, StoredSlot } from '../world';

/**
 * Answers 404 both for an unknown schedule and for one the user may not see.
 */
function findSchedule({ world, me, account, param }: SignedInRequest): StoredSchedule {
  const schedule = findOr404(world.schedules, param('id'), 'schedule');
  if (maySee(world, { me, account }, schedule.ownerId)) return schedule;
  return refuse(404, `There is no schedule "${schedule.id}".`);
}

function editSchedule(request: SignedInRequest) {
  if (!hasPermission(request.me, 'schedule:edit')) refuse(403, 'You may not change schedules.');
  const schedule = findSchedule(request);
  // The version is raised here, so callers must not do it again. Changing a slot counts too,
  // because findSlot calls this method.
  schedule.__v++;
  return schedule;
}

/**
 * Used for new schedules and for duplicates, so both need the permission to create. The schedule
 * starts without slots.
 */
function addSchedule(
  { live, world, me }: SignedInRequest,
  name: string,
  description: string,
): StoredSchedule {
  if (!hasPermission(me, 'schedule:create')) refuse(403, 'You may not create schedules.');
  const id = live.newId();
  const schedule = { _id: id, id, name, description, createdBy: fullName(me), __v: 0, ownerId: me.id };
  world.schedules.set(id, schedule);
  completeStep(world, me.id, 'create_schedule');
  return schedule;
}

function keepSlot({ world }: SignedInRequest, slot: StoredSlot) {
  // Negating both sides compares whether they are set, not what they hold. Two missing values or
  // two present ones are equal and refused; exactly one passes.
  if (!slot.station === !slot.playlist) refuse(400, 'A slot plays either a station or a playlist.');
  // Storing under an existing id replaces the slot, which is why adding and changing can share
  // this method.
  world.timeslots.set(slot.id, slot);
  return showSlot(slot);
}

function findSlot(request: SignedInRequest): StoredSlot {
  const schedule = editSchedule(request);
  const slot = request.world.timeslots.get(request.param('slotId'));
  // The slot must belong to the schedule in the path, or the check made for one schedule would
  // open the slots of another. A missing slot fails the same comparison.
  return slot?.scheduleId === schedule.id ? slot : refuse(404, 'This time slot does not exist any more.');
}

/**
 * There is no index by schedule, so this goes through all slots. It returns a new array, which
 * lets callers add or delete slots while looping over it.
 */
const slotsOf = ({ world }: SignedInRequest, { id }: StoredSchedule) =>
  [...world.timeslots.values()].filter(slot => slot.scheduleId === id);

export const scheduleRoutes: Routes = {
  'GET /calendars': request =>
    libraryOf(request.world, request, 'schedule', request.world.schedules).map(schedule =>
      showSchedule(schedule),
    ),
  'GET /calendars/:id': request => showSchedule(findSchedule(request)),
  'POST /calendars': request => {
    const { name, description } = allOf(request.body, { name: filled, description: text });
    return showSchedule(addSchedule(request, name, description));
  },
  'PATCH /calendars/:id': request => {
    Object.assign(editSchedule(request), request.body);
  },
  'DELETE /calendars/:id': request => {
    if (!hasPermission(request.me, 'schedule:delete')) refuse(403, 'You may not delete schedules.');
    const schedule = findSchedule(request);
    // The slots have to go too, or they would stay behind pointing to a schedule that no longer
    // exists.
    for (const slot of slotsOf(request, schedule)) request.world.timeslots.delete(slot.id);
    request.world.schedules.delete(schedule.id);
    forbidEverywhere(request.world, 'schedule', schedule.id);
  },
  'POST /calendars/:id/duplicate': request => {
    // The source is only read, so seeing it is enough and its version stays the same.
    const source = findSchedule(request);
    const copy = addSchedule(request, `${source.name} (copy)`, source.description);
    for (const slot of slotsOf(request, source)) {
      const id = request.live.newId();
      // The deep clone keeps the two slots from sharing nested values. The new ids must follow the
      // spread, or the copy would replace the original slot in the map.
      request.world.timeslots.set(id, { ...structuredClone(slot), _id: id, id, scheduleId: copy.id });
    }
    allowOnZones(request.world, request, 'schedule', copy.id);
    return showSchedule(copy);
  },

  'GET /timeslots/calendar/:id': request => slotsOf(request, findSchedule(request)).map(showSlot),
  'POST /calendars/:id/timeslots': request => {
    const id = request.live.newId();
    // Properties are evaluated in order, so editSchedule checks the permission and the schedule
    // before the body is read.
    return keepSlot(request, {
      _id: id,
      id,
      scheduleId: editSchedule(request).id,
      ...allOf(request.body, slot),
    });
  },
  'PATCH /calendars/:id/timeslots/:slotId': request => {
    keepSlot(request, { ...findSlot(request), ...request.body });
  },
  'DELETE /calendars/:id/timeslots/:slotId': request => {
    // findSlot does the checks here: the permission, the schedule and whether the slot belongs to
    // it.
    request.world.timeslots.delete(findSlot(request).id);
  },
};

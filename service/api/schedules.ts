import { hasPermission, maySee } from '../household';
import { one, type Ask, type Routes } from '../http/ask';
import { allOf, filled, text } from '../http/fields';
import { refuse } from '../http/refusal';
import { completeStep } from '../guide';
import { allowOnZones, forbidEverywhere, libraryOf } from '../library';
import { fullName } from '../people';
import { showSchedule, showSlot } from '../present';
import { slot } from '../requests';
import type { StoredSchedule, StoredSlot } from '../world';

function findSchedule({ world, me, account, param }: Ask): StoredSchedule {
  const schedule = one(world.schedules, param('id'), 'schedule');
  if (maySee(world, { me, account }, schedule.ownerId)) return schedule;
  return refuse(404, `There is no schedule "${schedule.id}".`);
}

function editSchedule(ask: Ask) {
  if (!hasPermission(ask.me, 'schedule:edit')) refuse(403, 'You may not change schedules.');
  const schedule = findSchedule(ask);
  schedule.__v++;
  return schedule;
}

function addSchedule({ live, world, me }: Ask, name: string, description: string): StoredSchedule {
  if (!hasPermission(me, 'schedule:create')) refuse(403, 'You may not create schedules.');
  const id = live.newId();
  const schedule = { _id: id, id, name, description, createdBy: fullName(me), __v: 0, ownerId: me.id };
  world.schedules.set(id, schedule);
  completeStep(world, me.id, 'create_schedule');
  return schedule;
}

function keepSlot({ world }: Ask, slot: StoredSlot) {
  if (!slot.station === !slot.playlist) refuse(400, 'A slot plays either a station or a playlist.');
  world.timeslots.set(slot.id, slot);
  return showSlot(slot);
}

function findSlot(ask: Ask): StoredSlot {
  const schedule = editSchedule(ask);
  const slot = ask.world.timeslots.get(ask.param('slotId'));
  return slot?.scheduleId === schedule.id ? slot : refuse(404, 'This time slot does not exist any more.');
}

const slotsOf = ({ world }: Ask, { id }: StoredSchedule) =>
  [...world.timeslots.values()].filter(slot => slot.scheduleId === id);

export const scheduleRoutes: Routes = {
  'GET /calendars': ask =>
    libraryOf(ask.world, ask, 'schedule', ask.world.schedules).map(schedule => showSchedule(schedule)),
  'GET /calendars/:id': ask => showSchedule(findSchedule(ask)),
  'POST /calendars': ask => {
    const { name, description } = allOf(ask.body, { name: filled, description: text });
    return showSchedule(addSchedule(ask, name, description));
  },
  'PATCH /calendars/:id': ask => {
    Object.assign(editSchedule(ask), ask.body);
  },
  'DELETE /calendars/:id': ask => {
    if (!hasPermission(ask.me, 'schedule:delete')) refuse(403, 'You may not delete schedules.');
    const schedule = findSchedule(ask);
    for (const slot of slotsOf(ask, schedule)) ask.world.timeslots.delete(slot.id);
    ask.world.schedules.delete(schedule.id);
    forbidEverywhere(ask.world, 'schedule', schedule.id);
  },
  'POST /calendars/:id/duplicate': ask => {
    const source = findSchedule(ask);
    const copy = addSchedule(ask, `${source.name} (copy)`, source.description);
    for (const slot of slotsOf(ask, source)) {
      const id = ask.live.newId();
      ask.world.timeslots.set(id, { ...structuredClone(slot), _id: id, id, scheduleId: copy.id });
    }
    allowOnZones(ask.world, ask, 'schedule', copy.id);
    return showSchedule(copy);
  },

  'GET /timeslots/calendar/:id': ask => slotsOf(ask, findSchedule(ask)).map(showSlot),
  'POST /calendars/:id/timeslots': ask => {
    const id = ask.live.newId();
    return keepSlot(ask, { _id: id, id, scheduleId: editSchedule(ask).id, ...allOf(ask.body, slot) });
  },
  'PATCH /calendars/:id/timeslots/:slotId': ask => {
    keepSlot(ask, { ...findSlot(ask), ...ask.body });
  },
  'DELETE /calendars/:id/timeslots/:slotId': ask => {
    ask.world.timeslots.delete(findSlot(ask).id);
  },
};

import { hasPermission, maySee } from '../household';
import { one, type Ask, type Routes } from '../http/ask';
import { allOf, filled, list, oneOf, orNull, record, someOf, text, type Read } from '../http/fields';
import { refuse } from '../http/refusal';
import { completeStep } from '../guide';
import { allowOnZones, forbidEverywhere, libraryOf } from '../library';
import { fullName } from '../people';
import { showSchedule, showSlot } from '../present';
import type { TimeSlot } from '../records';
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

const readEdge: Read<{ hour: string }> = value => {
  const hour = text(record(value)?.hour);
  return hour === undefined ? undefined : { hour };
};
const readHours: Read<TimeSlot['timeSlot']> = value => {
  const hours = record(value);
  return hours && allOf(hours, { timezone: text, start: readEdge, end: readEdge });
};

const TIME = {
  days: list(oneOf('monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday')),
  timeSlot: readHours,
};
const MEDIA = { station: orNull(filled), playlist: orNull(filled) };

/** A slot plays either a station or a playlist: a new one takes the other's place. */
function readMedia(ask: Ask) {
  const { station, playlist } = someOf(ask.body, MEDIA);
  if (station && playlist) refuse(400, 'A slot plays a station or a playlist, not both.');
  return station || playlist ? { station: station ?? null, playlist: playlist ?? null } : undefined;
}

function addSlot(ask: Ask) {
  const schedule = editSchedule(ask);
  const media = readMedia(ask) ?? refuse(400, 'A slot needs a station or a playlist.');
  const id = ask.live.newId();
  const slot: StoredSlot = { _id: id, id, scheduleId: schedule.id, ...media, ...allOf(ask.body, TIME) };
  ask.world.timeslots.set(id, slot);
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
    const { description = '' } = someOf(ask.body, { description: text });
    return showSchedule(addSchedule(ask, allOf(ask.body, { name: filled }).name, description));
  },
  'PATCH /calendars/:id': ask => {
    Object.assign(editSchedule(ask), someOf(ask.body, { name: filled, description: text }));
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
  'POST /calendars/:id/timeslots': addSlot,
  'PATCH /calendars/:id/timeslots/:slotId': ask => {
    Object.assign(findSlot(ask), someOf(ask.body, TIME), readMedia(ask));
  },
  'DELETE /calendars/:id/timeslots/:slotId': ask => {
    ask.world.timeslots.delete(findSlot(ask).id);
  },
};

/*
 * Checks the calendar and time slot routes of a service against expected record shapes and exact
 * values. Each case is stored under its HTTP method and path, and starts from makeSchedule, which
 * builds a calendar with one slot through the API. A case then sends the request it is about and
 * mostly reads the state back with a second request.
 */
import { expect } from 'vitest';
import { expectEach, type Cases, type TestedService } from './client';
import { makePlaylist, NEW_SCHEDULE, nextIn, SLOT } from './helpers';
import { SCHEDULE, TIME_SLOT } from './shapes';

async function makeSchedule(service: TestedService) {
  const user = await service.as('location');
  const schedule = await user.post('/calendars', NEW_SCHEDULE);
  const playlist = await makePlaylist(user, 1);
  const path = `/calendars/${schedule.id}/timeslots`;
  // The order of the keys matters: SLOT is spread first, so that null and the id of the new
  // playlist replace what it holds for these two.
  const slot = await user.post(path, { ...SLOT, station: null, playlist: playlist.id });
  // slots is a function, so a case that calls it after a change reads the list as it is then.
  return { user, schedule, slot, path, slots: () => user.get(`/timeslots/calendar/${schedule.id}`) };
}

export const scheduleCases: Cases = {
  'GET /calendars': async service => {
    const { user } = await makeSchedule(service);
    expectEach(await user.get('/calendars'), SCHEDULE);
  },
  'GET /calendars/:id': async service => {
    const { user, schedule } = await makeSchedule(service);
    expect(await user.get(`/calendars/${schedule.id}`)).toMatchObject({ ...SCHEDULE, name: 'Week' });
  },
  'POST /calendars': async service => {
    const { schedule } = await makeSchedule(service);
    expect(schedule).toMatchObject({ ...SCHEDULE, name: 'Week' });
  },
  'PATCH /calendars/:id': async service => {
    const { user, schedule } = await makeSchedule(service);
    await user.patch(`/calendars/${schedule.id}`, { name: 'Holidays', description: 'Short' });
    expect(await user.get(`/calendars/${schedule.id}`)).toMatchObject({
      name: 'Holidays',
      description: 'Short',
    });
  },
  'DELETE /calendars/:id': async service => {
    const { user, schedule } = await makeSchedule(service);
    const [zone] = await user.get('/zones');
    // The zone has to play this schedule before the deletion, because the empty list below is
    // about a zone whose media is gone.
    await user.patch(`/zones/${zone.id}`, { mediaToPlay: { type: 'schedule', id: schedule.id } });
    await user.delete(`/calendars/${schedule.id}`);
    expect(await user.get(nextIn(zone.id))).toEqual([]);
  },
  'POST /calendars/:id/duplicate': async service => {
    const { user, schedule } = await makeSchedule(service);
    const copy = await user.post(`/calendars/${schedule.id}/duplicate`, { addPermissions: true });
    expect(copy).toMatchObject({ ...SCHEDULE, name: 'Week (copy)' });
    // toMatchObject also compares array lengths, so the copy must have exactly one slot.
    expect(await user.get(`/timeslots/calendar/${copy.id}`)).toMatchObject([SLOT]);
    for (const zone of await user.get('/zones')) expect(zone.authorizedSchedules).toContain(copy.id);
  },
  'GET /timeslots/calendar/:id': async service =>
    expectEach(await (await makeSchedule(service)).slots(), TIME_SLOT),
  'POST /calendars/:id/timeslots': async service => {
    const { slot } = await makeSchedule(service);
    expect(slot).toMatchObject({ ...TIME_SLOT, ...SLOT, station: null });
  },
  'PATCH /calendars/:id/timeslots/:slotId': async service => {
    const { user, slot, path, slots } = await makeSchedule(service);
    await user.patch(`${path}/${slot.id}`, { ...SLOT, days: ['sunday'] });
    // Spreading the slot as first created shows that the patch keeps its id and other fields and
    // changes only the days.
    expect(await slots()).toEqual([{ ...slot, days: ['sunday'] }]);
  },
  'DELETE /calendars/:id/timeslots/:slotId': async service => {
    const { user, slot, path, slots } = await makeSchedule(service);
    await user.delete(`${path}/${slot.id}`);
    expect(await slots()).toEqual([]);
    // ask gives the status along with the body, which lets the second deletion of the same slot be
    // checked as a 404.
    expect(await user.ask('DELETE', `${path}/${slot.id}`)).toMatchObject({
      status: 404,
      body: { message: expect.any(String) },
    });
  },
};

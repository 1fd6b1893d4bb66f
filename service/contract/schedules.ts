import { expect } from 'vitest';
import { expectEach, type Cases, type Visit } from './client';
import { makePlaylist, NEW_SCHEDULE, nextIn, SLOT } from './helpers';
import { SCHEDULE, TIME_SLOT } from './shapes';

async function makeSchedule(visit: Visit) {
  const user = await visit.as('location');
  const schedule = await user.post('/calendars', NEW_SCHEDULE);
  const playlist = await makePlaylist(user, 1);
  const path = `/calendars/${schedule.id}/timeslots`;
  const slot = await user.post(path, { ...SLOT, station: null, playlist: playlist.id });
  return { user, schedule, slot, path, slots: () => user.get(`/timeslots/calendar/${schedule.id}`) };
}

export const scheduleCases: Cases = {
  'GET /calendars': async visit => {
    const { user } = await makeSchedule(visit);
    expectEach(await user.get('/calendars'), SCHEDULE);
  },
  'GET /calendars/:id': async visit => {
    const { user, schedule } = await makeSchedule(visit);
    expect(await user.get(`/calendars/${schedule.id}`)).toMatchObject({ ...SCHEDULE, name: 'Week' });
  },
  'POST /calendars': async visit => {
    const { schedule } = await makeSchedule(visit);
    expect(schedule).toMatchObject({ ...SCHEDULE, name: 'Week' });
  },
  'PATCH /calendars/:id': async visit => {
    const { user, schedule } = await makeSchedule(visit);
    await user.patch(`/calendars/${schedule.id}`, { name: 'Holidays', description: 'Short' });
    expect(await user.get(`/calendars/${schedule.id}`)).toMatchObject({
      name: 'Holidays',
      description: 'Short',
    });
  },
  'DELETE /calendars/:id': async visit => {
    const { user, schedule } = await makeSchedule(visit);
    const [zone] = await user.get('/zones');
    await user.patch(`/zones/${zone.id}`, { mediaToPlay: { type: 'schedule', id: schedule.id } });
    await user.delete(`/calendars/${schedule.id}`);
    expect(await user.get(nextIn(zone.id))).toEqual([]);
  },
  'POST /calendars/:id/duplicate': async visit => {
    const { user, schedule } = await makeSchedule(visit);
    const copy = await user.post(`/calendars/${schedule.id}/duplicate`, { addPermissions: true });
    expect(copy).toMatchObject({ ...SCHEDULE, name: 'Week (copy)' });
    expect(await user.get(`/timeslots/calendar/${copy.id}`)).toMatchObject([SLOT]);
    for (const zone of await user.get('/zones')) expect(zone.authorizedSchedules).toContain(copy.id);
  },
  'GET /timeslots/calendar/:id': async visit =>
    expectEach(await (await makeSchedule(visit)).slots(), TIME_SLOT),
  'POST /calendars/:id/timeslots': async visit => {
    const { slot } = await makeSchedule(visit);
    expect(slot).toMatchObject({ ...TIME_SLOT, ...SLOT, station: null });
  },
  'PATCH /calendars/:id/timeslots/:slotId': async visit => {
    const { user, slot, path, slots } = await makeSchedule(visit);
    await user.patch(`${path}/${slot.id}`, { ...SLOT, days: ['sunday'] });
    expect(await slots()).toEqual([{ ...slot, days: ['sunday'] }]);
  },
  'DELETE /calendars/:id/timeslots/:slotId': async visit => {
    const { user, slot, path, slots } = await makeSchedule(visit);
    await user.delete(`${path}/${slot.id}`);
    expect(await slots()).toEqual([]);
    expect(await user.ask('DELETE', `${path}/${slot.id}`)).toMatchObject({
      status: 404,
      body: { message: expect.any(String) },
    });
  },
};

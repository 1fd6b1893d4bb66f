import { expect } from 'vitest';
import type { Client, TestedService } from './client';

export const DEFAULT_COVER = expect.stringMatching(/\/default\.jpg$/);
export const ids = (records: { id: string }[]): string[] => records.map(({ id }) => id);

/** The request for `size` random tracks, each by a different artist. */
export const sampleOf = (size: number, filters = 'bpmRange[]=0&bpmRange[]=200&explicit=false') =>
  `/tracks?limit=${size}&isRandom=true&noArtistRepetition=true&${filters}`;

export const NEW_PLAYLIST = {
  name: 'Morning',
  description: '',
  index: 0,
  shuffle: false,
  visibility: 'private',
  tracks: [],
  addPermissions: true,
};
export const NEW_ZONE = {
  name: 'Terrace',
  description: '',
  mediaToPlay: { type: 'station', id: 'none' },
  authorizedStations: [],
  authorizedPlaylists: [],
  authorizedSchedules: [],
};
export const NEW_SCHEDULE = { name: 'Week', description: '', addPermissions: true };

export async function makePlaylist(user: Client, size: number, fields = {}) {
  const tracks = size ? ids(await user.get(sampleOf(size))) : [];
  return user.post('/playlists', { ...NEW_PLAYLIST, tracks, ...fields });
}

/** The request for a zone's next tracks. */
export const nextIn = (zoneId: string, reject: string[] = []) =>
  `/next?count=20&zone=${zoneId}&playNormalized=true&playWithSchedule=false&now=31-01-2025 12:00&timezone=Europe/Berlin` +
  reject.map(id => `&reject[]=${id}`).join('');

export const SLOT = {
  days: ['monday', 'friday'],
  timeSlot: { timezone: 'Europe/Berlin', start: { hour: '08:00:00' }, end: { hour: '12:30:00' } },
};

/** Signs in as a brand admin, and as one of its locations, which has a zone. */
export async function signInBrand(service: TestedService) {
  const brand = await service.as('brand-admin');
  const locationId = (await brand.get('/locations')).find(
    (entry: { is_default: boolean }) => !entry.is_default,
  ).id;
  const location = service.with(await brand.post('/impersonate-location', { locationId }));
  return { brand, location, locationId, zone: (await location.get('/zones'))[0] };
}

/** Expects that an item can't be deleted while zones or schedules play it, until it is replaced there. */
export async function expectInUse(user: Client, kind: 'playlist' | 'station', items: { id: string }[]) {
  const [{ id }, other] = items as [{ id: string }, { id: string }];
  const [zone] = await user.get('/zones');
  await user.patch(`/zones/${zone.id}`, { mediaToPlay: { type: kind, id } });
  const schedule = await user.post('/calendars', NEW_SCHEDULE);
  await user.post(`/calendars/${schedule.id}/timeslots`, {
    ...SLOT,
    station: null,
    playlist: null,
    [kind]: id,
  });
  const path = `/${kind}s/${id}`;
  expect(await user.ask('DELETE', path)).toEqual({
    status: 409,
    body: {
      code: 'IN_USE',
      zones: [{ id: zone.id, name: zone.name }],
      schedules: [{ id: schedule.id, name: 'Week' }],
    },
  });
  await user.post('/media/replace', { fromId: id, toId: other.id, fromType: kind, toType: kind });
  expect((await user.get(`/zones/${zone.id}`)).mediaToPlay).toEqual({ type: kind, id: other.id });
  await user.delete(path);
  expect((await user.ask('GET', path)).status).toBe(404);
}

import { expect } from 'vitest';
import { expectEach, picture, type Cases, type Client, type Visit } from './client';
import {
  IMPORT_JOB,
  PLAYLIST,
  PREMADE_PLAYLIST,
  PREMADE_STATION,
  SCHEDULE,
  STATION,
  TIME_SLOT,
  TRACK,
} from './shapes';
import { makePlaylist } from './zones';

const DEFAULT_COVER = expect.stringMatching(/\/default\.jpg$/);
const ids = (records: { id: string }[]) => records.map(({ id }) => id);

/** A brand admin with one of its locations, which has a zone. */
async function visitBrand(visit: Visit) {
  const brand = await visit.as('brand-admin');
  const locationId = (await brand.get('/locations')).find(
    (entry: { is_default: boolean }) => !entry.is_default,
  ).id;
  const location = visit.with(await brand.post('/impersonate-location', { locationId }));
  return { brand, location, locationId, zone: (await location.get('/zones'))[0] };
}

/** Zones and schedules that play an item keep it from being deleted, until another takes its place. */
async function expectInUse(user: Client, kind: 'playlist' | 'station', items: { id: string }[]) {
  const [{ id }, other] = items as [{ id: string }, { id: string }];
  const [zone] = await user.get('/zones');
  await user.patch(`/zones/${zone.id}`, { mediaToPlay: { type: kind, id } });
  const schedule = await user.post('/calendars', { name: 'Week' });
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

const OUTSIDE = '4cOdK2wGLETKBW3PvgPWqT';
const META = { title: 'Far Shore', artist: 'Oda Lind', coverImage: '', releaseYear: '2019' };

export const playlistCases: Cases = {
  'GET /playlists': async visit => {
    expectEach(await (await visit.as('location')).get('/playlists'), PLAYLIST);
    const { brand, location, zone } = await visitBrand(visit);
    const [allowed, kept] = [await makePlaylist(brand, 2), await makePlaylist(brand, 2)];
    await brand.patch(`/zones/${zone.id}`, { authorizedPlaylists: [allowed.id] });
    const library = ids(await location.get('/playlists'));
    expect(library).toContain(allowed.id);
    expect(library).not.toContain(kept.id);
  },
  'GET /playlists/shared': async visit => {
    const { brand, location, locationId } = await visitBrand(visit);
    const playlist = await makePlaylist(brand, 2, { visibility: 'shared' });
    expect(ids(await location.get('/playlists/shared'))).not.toContain(playlist.id);
    await brand.patch(`/playlists/${playlist.id}/share`, { add: [locationId], remove: [] });
    const shared = await location.get('/playlists/shared');
    expectEach(shared, PLAYLIST);
    expect(ids(shared)).toContain(playlist.id);
  },
  'GET /playlists/:id': async visit => {
    const user = await visit.as('location');
    const [playlist] = await user.get('/playlists');
    expect(await user.get(`/playlists/${playlist.id}`)).toEqual(playlist);
  },
  'POST /playlists': async visit => {
    const user = await visit.as('location');
    const [old] = await user.get('/playlists');
    const copy = await user.post('/playlists', { ...old, createdBy: 'somebody', name: 'Copy' });
    expect(copy).toMatchObject({ ...PLAYLIST, name: 'Copy', tracks: old.tracks });
    expect(copy.id).not.toBe(old.id);
    expect(copy.createdBy).toBe((await user.get('/user/me')).email);
  },
  'PATCH /playlists/:id': async visit => {
    const user = await visit.as('location');
    const { id, tracks } = await makePlaylist(user, 3);
    const changes = {
      name: 'Late',
      index: 2,
      shuffle: true,
      skipExplicit: true,
      tracks: tracks.toReversed(),
    };
    expect(await user.patch(`/playlists/${id}`, changes)).toMatchObject({ ...PLAYLIST, ...changes });
    await user.patch('/playlists/liked-tracks', { index: 1 });
  },
  'DELETE /playlists/:id': async visit => {
    const user = await visit.as('location');
    await expectInUse(user, 'playlist', [await makePlaylist(user, 2), await makePlaylist(user, 3)]);
  },
  'GET /playlists/:id/tracks': async visit => {
    const user = await visit.as('location');
    const { id, tracks } = await makePlaylist(user, 5);
    const all = await user.get(`/playlists/${id}/tracks`);
    expectEach(all.tracks, TRACK);
    expect([ids(all.tracks), all.waitingTracks]).toEqual([tracks, []]);
    expect(ids((await user.get(`/playlists/${id}/tracks?page=2&limit=2`)).tracks)).toEqual(
      tracks.slice(2, 4),
    );
  },
  'POST /playlists/addTrackBulk': async visit => {
    const user = await visit.as('location');
    const [{ id: track }] = await user.get('/tracks?limit=1');
    const lists = [await makePlaylist(user, 0), await makePlaylist(user, 0)];
    const add = (fields: object) =>
      user.post('/playlists/addTrackBulk', { playlistsIds: ids(lists), ...fields });
    for (let i = 0; i < 2; i++) await add({ sourceId: track, source: 'internal' });
    await add({ sourceId: OUTSIDE, source: 'spotify', meta: META, isrc: 'AAAAA0000000' });
    for (const { id } of lists) {
      const content = await user.get(`/playlists/${id}/tracks`);
      expect(ids(content.tracks)).toEqual([track]);
      expect(content.waitingTracks).toEqual([{ sourceId: OUTSIDE, meta: META }]);
    }
  },
  'POST /playlists/:id/addTracksBulk': async visit => {
    const user = await visit.as('location');
    const { id, tracks } = await makePlaylist(user, 3);
    const { id: empty } = await makePlaylist(user, 0);
    await user.post(`/playlists/${empty}/addTracksBulk`, {
      tracks: tracks.map((sourceId: string) => ({ sourceId, source: 'internal' })),
    });
    expect((await user.get(`/playlists/${empty}`)).tracks).toEqual(tracks);
    expect(id).not.toBe(empty);
  },
  'POST /playlists/:id/removeTrack': async visit => {
    const user = await visit.as('location');
    const { id, tracks } = await makePlaylist(user, 4);
    await user.post(`/playlists/${id}/addTracksBulk`, {
      tracks: [{ sourceId: OUTSIDE, source: 'spotify', meta: META }],
    });
    const gone = [tracks[0], tracks[2], OUTSIDE];
    await Promise.all(gone.map(sourceId => user.post(`/playlists/${id}/removeTrack`, { sourceId })));
    const rest = await user.get(`/playlists/${id}/tracks`);
    expect([ids(rest.tracks), rest.waitingTracks]).toEqual([[tracks[1], tracks[3]], []]);
  },
  'POST /playlists/:id/orderTrack': async visit => {
    const user = await visit.as('location');
    const { id, tracks } = await makePlaylist(user, 3);
    const [a, b, c] = tracks;
    await user.post(`/playlists/${id}/orderTrack`, { sourceId: a, newIndex: 2 });
    expect((await user.get(`/playlists/${id}`)).tracks).toEqual([b, c, a]);
  },
  'POST /playlists/:id/cover': async visit => {
    const user = await visit.as('location');
    const { id } = await makePlaylist(user, 1);
    const changed = await user.post(`/playlists/${id}/cover`, picture('cover'));
    expect(changed).toMatchObject({ ...PLAYLIST, hasCustomCover: true });
    expect((await fetch(changed.coverImage)).headers.get('Access-Control-Allow-Origin')).toBe('*');
  },
  'DELETE /playlists/:id/cover': async visit => {
    const user = await visit.as('location');
    const { id } = await makePlaylist(user, 1);
    await user.post(`/playlists/${id}/cover`, picture('cover'));
    expect(await user.delete(`/playlists/${id}/cover`)).toMatchObject({
      hasCustomCover: false,
      coverImage: DEFAULT_COVER,
    });
  },
  'POST /playlists/from-pre-made': async visit => {
    const user = await visit.as('location');
    const [premade] = await user.get('/pre-mades/playlists?limit=1');
    const fields = { preMadePlaylistId: premade.id, addPermissions: true };
    const playlist = await user.post('/playlists/from-pre-made', fields);
    expect(playlist).toMatchObject({ ...PLAYLIST, name: premade.name, preMadeOriginId: premade.id });
    for (const zone of await user.get('/zones')) expect(zone.authorizedPlaylists).toContain(playlist.id);
  },
  'GET /playlists/share/locations': async visit =>
    expectEach(await (await visit.as('brand-admin')).get('/playlists/share/locations'), {
      _id: expect.any(String),
      id: expect.any(String),
      location_name: expect.any(String),
      email: expect.any(String),
    }),
  'PATCH /playlists/:id/share': async visit => {
    const { brand, locationId } = await visitBrand(visit);
    const { id } = await makePlaylist(brand, 1);
    const share = (add: string[], remove: string[]) => brand.patch(`/playlists/${id}/share`, { add, remove });
    expect((await share([locationId], [])).sharedWith).toEqual([locationId]);
    expect((await share([], [locationId])).sharedWith).toEqual([]);
  },
  'POST /playlists/duplicate': async visit => {
    const { customer, copies } = await copyToCustomer(visit);
    expect(copies).toHaveLength(1);
    expect(ids(await customer.get('/playlists'))).toContain(copies[0].id);
  },
  'GET /playlists/syncable': async visit => {
    const { copies } = await copyToCustomer(visit);
    expectEach(copies, { name: 'Morning', tracksCount: 3, ownerName: expect.any(String) });
  },
  'POST /playlists/sync': async visit => {
    const { owner, source, copies, customer } = await copyToCustomer(visit);
    await owner.patch(`/playlists/${source.id}`, { tracks: source.tracks.slice(1) });
    await owner.post('/playlists/sync', {
      sourcePlaylistId: source.id,
      targetsourcePlaylistIds: ids(copies),
    });
    expect((await customer.get(`/playlists/${copies[0].id}`)).tracks).toEqual(source.tracks.slice(1));
  },
  'POST /playlists/import': async visit => {
    const user = await visit.as('location');
    const { id } = await makePlaylist(user, 0);
    const load = (playlistUrl: string, playlistId: string | undefined = id) =>
      user.ask('POST', '/playlists/import', { playlistUrl, playlistId });
    expect(await load('https://www.deezer.com/de/playlist/908622995')).toMatchObject({
      status: 200,
      body: {
        internalTracks: expect.any(Number),
        externalTracks: expect.any(Number),
        total: expect.any(Number),
      },
    });
    expect((await user.get(`/playlists/${id}`)).tracks.length).toBeGreaterThan(0);
    expect((await load('https://open.spotify.com/playlist/5abc')).body).toEqual({
      jobId: expect.any(String),
    });
    const refusals = {
      '': 'Missing playlist url',
      'https://example.com/playlist/1': 'Invalid playlist url',
      'https://open.spotify.com/album/1': 'Invalid spotify playlist url',
      'https://www.deezer.com/album/1': 'Invalid deezer playlist url',
      'https://open.spotify.com/playlist/37i9dQZF1DX': 'SPOTIFY_CURATED_PLAYLIST',
    };
    for (const [url, error] of Object.entries(refusals))
      expect(await load(url)).toMatchObject({ status: 400, body: { error, message: expect.any(String) } });
    expect((await load('https://www.deezer.com/playlist/1', '')).body.error).toBe(
      'Missing playlist name or playlistId',
    );
  },
  'GET /playlists/:id/imports': async visit => {
    const user = await visit.as('location');
    const { id } = await makePlaylist(user, 0);
    const { jobId } = await user.post('/playlists/import', {
      playlistUrl: 'https://open.spotify.com/playlist/5abc',
      playlistId: id,
    });
    const look = () => user.get(`/playlists/${id}/imports`);
    expect(await look()).toMatchObject([{ ...IMPORT_JOB, id: jobId, status: 'pending' }]);
    const later = (seconds: number) =>
      visit.change('imports', jobId, { startedAt: Date.now() - seconds * 1000 });
    await later(4);
    expect((await look())[0].status).toBe('processing');
    const arrived = (await user.get(`/playlists/${id}`)).tracks.length;
    await later(60);
    const [{ status, result }] = await look();
    const { tracks, waitingTracks } = await user.get(`/playlists/${id}/tracks`);
    expect([status, tracks.length, waitingTracks.length]).toEqual([
      'done',
      result.internalTracks,
      result.externalTracks,
    ]);
    expect(arrived).toBeGreaterThan(0);
    expect(arrived).toBeLessThan(tracks.length);
  },
  'POST /playlists/search': async visit => {
    const user = await visit.as('location');
    const outside = (await visit.records('outsideTitles'))[0];
    const { titles } = await user.post('/playlists/search', { title: outside.title });
    expect(ids(titles)).toContain(outside.id);
  },
  'POST /media/replace': async visit => {
    const user = await visit.as('location');
    const [zone] = await user.get('/zones');
    const [from, to] = [await makePlaylist(user, 1), (await user.get('/stations'))[0]];
    await user.patch(`/zones/${zone.id}`, { mediaToPlay: { type: 'playlist', id: from.id } });
    const schedule = await user.post('/calendars', { name: 'Week' });
    await user.post(`/calendars/${schedule.id}/timeslots`, { ...SLOT, station: null, playlist: from.id });
    await user.post('/media/replace', {
      fromId: from.id,
      toId: to.id,
      fromType: 'playlist',
      toType: 'station',
    });
    expect((await user.get(`/zones/${zone.id}`)).mediaToPlay).toEqual({ type: 'station', id: to.id });
    expect(await user.get(`/timeslots/calendar/${schedule.id}`)).toMatchObject([
      { station: to.id, playlist: null },
    ]);
    await user.delete(`/playlists/${from.id}`);
  },
};

async function copyToCustomer(visit: Visit) {
  const owner = await visit.as('super-admin');
  const [client] = await owner.get('/reseller/users');
  const source = await makePlaylist(owner, 3);
  await owner.post('/playlists/duplicate', {
    sourcePlaylistId: source.id,
    impersonatableUserIds: [client.id],
  });
  const customer = visit.with(await owner.post('/impersonate', { userId: client.id }));
  return { owner, source, customer, copies: await owner.get('/playlists/syncable') };
}

const RECIPE = {
  name: 'Rainy windows',
  description: 'Soft and slow',
  bpmRange: [60, 90],
  genres: ['jazz'],
  languages: ['english'],
  targetGroup: { ageGroup: ['25-34'], gender: 'manWoman', styles: ['trendy'] },
};

export const stationCases: Cases = {
  'GET /stations': async visit => {
    expectEach(await (await visit.as('location')).get('/stations'), STATION);
    const { brand, location, zone } = await visitBrand(visit);
    const station = await brand.post('/stations', RECIPE);
    await brand.patch(`/zones/${zone.id}`, { authorizedStations: [station.id] });
    expect(await location.get('/stations')).toContainEqual({ ...station, userCreated: false });
  },
  'GET /stations/:id': async visit => {
    const user = await visit.as('location');
    const [station] = await user.get('/stations');
    expect(await user.get(`/stations/${station.id}`)).toEqual(station);
    const [premade] = await user.get('/pre-mades/stations?limit=1');
    expect(await user.get(`/stations/${premade.id}`)).toEqual(premade);
  },
  'POST /stations': async visit => {
    const user = await visit.as('location');
    expect(await user.post('/stations', { ...RECIPE, addPermissions: true })).toMatchObject({
      ...STATION,
      ...RECIPE,
      userCreated: true,
    });
  },
  'POST /stations/from-playlist': async visit => {
    const user = await visit.as('location');
    const make = (playlistId: string) =>
      user.ask('POST', '/stations/from-playlist', { playlistId, addPermissions: true });
    const { id } = await makePlaylist(user, 5);
    const { body: station } = await make(id);
    expect(station).toMatchObject({ ...STATION, name: 'Morning' });
    expect(station.genres.length).toBeGreaterThan(0);
    const empty = await makePlaylist(user, 0);
    expect(await make(empty.id)).toMatchObject({ status: 400, body: { code: 'E_EMPTY_PLAYLIST' } });
    expect(await make('gone')).toMatchObject({ status: 404, body: { code: 'E_PLAYLIST_NOT_FOUND' } });
  },
  'POST /stations/from-track': async visit => {
    const user = await visit.as('location');
    const [track] = await user.get('/tracks?limit=1');
    const make = (trackId: string) => user.ask('POST', '/stations/from-track', { trackId, name: 'Like it' });
    expect((await make(track.id)).body).toMatchObject({ ...STATION, name: 'Like it', genres: track.genres });
    expect(await make('gone')).toMatchObject({ status: 404, body: { code: 'E_TRACK_NOT_FOUND' } });
  },
  'POST /stations/from-pre-made': async visit => {
    const user = await visit.as('location');
    const [premade] = await user.get('/pre-mades/stations?limit=1');
    const fields = { preMadeStationId: premade.id, readOnly: false, addPermissions: true };
    const station = await user.post('/stations/from-pre-made', fields);
    expect(station).toMatchObject({ ...STATION, preMadeOriginId: premade.id, userCreated: true });
    for (const zone of await user.get('/zones')) expect(zone.authorizedStations).toContain(station.id);
  },
  'POST /stations/suggest': async visit => {
    const user = await visit.as('location');
    const before = await user.get('/stations');
    expect(await user.post('/stations/suggest', { prompt: 'Calm jazz for a quiet afternoon' })).toMatchObject(
      {
        name: expect.any(String),
        genres: ['jazz'],
      },
    );
    expect(await user.get('/stations')).toEqual(before);
    expect((await user.ask('POST', '/stations/suggest', { prompt: 'Jazz' })).status).toBe(400);
  },
  'PATCH /stations/:id': async visit => {
    const user = await visit.as('location');
    const station = await user.post('/stations', RECIPE);
    const playlist = await makePlaylist(user, 1);
    const changes = { name: 'Sun', genres: ['pop'], instrumentalOnly: true, playlist: playlist.id };
    expect(await user.patch(`/stations/${station.id}`, changes)).toMatchObject({ ...STATION, ...changes });
    expect((await user.patch(`/stations/${station.id}`, { playlist: null })).playlist).toBeNull();
  },
  'DELETE /stations/:id': async visit => {
    const user = await visit.as('location');
    await expectInUse(user, 'station', [
      await user.post('/stations', RECIPE),
      await user.post('/stations', RECIPE),
    ]);
  },
  'POST /stations/:id/cover': async visit => {
    const user = await visit.as('location');
    const { id } = await user.post('/stations', RECIPE);
    expect(await user.post(`/stations/${id}/cover`, picture('cover'))).toMatchObject({
      hasCustomCover: true,
    });
  },
  'DELETE /stations/:id/cover': async visit => {
    const user = await visit.as('location');
    const { id } = await user.post('/stations', RECIPE);
    expect(await user.delete(`/stations/${id}/cover`)).toMatchObject({ coverImage: DEFAULT_COVER });
  },
  'GET /stations/:id/available-tracks-count': async visit => {
    const user = await visit.as('location');
    const [premade] = await user.get('/pre-mades/stations?limit=1');
    const { availableTrackCount } = await user.get(`/stations/${premade.id}/available-tracks-count`);
    expect(availableTrackCount).toBeGreaterThan(0);
  },
};

const SLOT = {
  days: ['monday', 'friday'],
  timeSlot: { timezone: 'Europe/Berlin', start: { hour: '08:00:00' }, end: { hour: '12:30:00' } },
};

async function makeSchedule(visit: Visit) {
  const user = await visit.as('location');
  const schedule = await user.post('/calendars', { description: '', addPermissions: true, name: 'Week' });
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
    expect(await user.get(`/next?zone=${zone.id}`)).toEqual([]);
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

export const searchCases: Cases = {
  'GET /search': async visit => {
    const user = await visit.as('location');
    const all = await user.get('/search?q=&limit=3');
    expectEach(all.titles, TRACK);
    expectEach(all.stations, STATION);
    expectEach(all.playlists, PLAYLIST);
    expectEach(all.preMadeStations, PREMADE_STATION);
    expectEach(all.preMadePlaylists, PREMADE_PLAYLIST);
    for (const list of Object.values(all)) expect(list).toHaveLength(Math.min(3, (list as unknown[]).length));
    const tracks = await user.get(`/search?q=${encodeURIComponent(all.titles[0].title)}&filters=tracks`);
    expect(tracks).toMatchObject({ stations: [], playlists: [], preMadeStations: [], preMadePlaylists: [] });
    expect(tracks.titles[0].title).toBe(all.titles[0].title);
    const pop = await user.get('/search?filters=preMadeStations|titles&genres[]=pop&limit=50&offset=1');
    for (const { genres } of [...pop.titles, ...pop.preMadeStations]) expect(genres).toContain('pop');
  },
  'GET /pre-mades/stations': async visit => {
    const user = await visit.as('location');
    const stations = await user.get('/pre-mades/stations');
    expectEach(stations, PREMADE_STATION);
    expect(ids(stations)).toEqual(ids(stations).toSorted().toReversed());
    expect(await user.get('/pre-mades/stations?limit=2&page=2')).toEqual(stations.slice(2, 4));
    const type = (await user.get('/enums/businessTypesv2')).find((entry: { key?: string }) => entry.key);
    const byName = await user.get(`/pre-mades/stations?businessType=${type.name}`);
    expect(await user.get(`/pre-mades/stations?businessType=${type.key}`)).toEqual(byName);
    expect(byName.length).toBeLessThan(stations.length);
  },
  'GET /pre-mades/stations/:id': async visit => {
    const user = await visit.as('location');
    const [station] = await user.get('/pre-mades/stations?limit=1');
    expect(await user.get(`/pre-mades/stations/${station.id}`)).toEqual(station);
  },
  'GET /pre-mades/playlists': async visit => {
    const user = await visit.as('location');
    expectEach(await user.get('/pre-mades/playlists?page=1&limit=40'), PREMADE_PLAYLIST);
    const winter = await user.get('/pre-mades/playlists?season=winter');
    for (const { seasons } of winter) expect(seasons).toContain('winter');
  },
  'GET /pre-mades/playlists/:id': async visit => {
    const user = await visit.as('location');
    const [playlist] = await user.get('/pre-mades/playlists?limit=1');
    expectEach((await user.get(`/pre-mades/playlists/${playlist.id}`)).tracks, TRACK);
  },
  'GET /enums/mood': async visit => {
    const moods = await (await visit.as('location')).get('/enums/mood');
    expectEach(moods, { name: expect.any(String), bpmRange: expect.any(Array) });
    expect(moods[0]).toMatchObject({ name: 'Calm', bpmRange: [0, 45] });
    expect((await fetch(moods[0].images.default)).ok).toBe(true);
  },
  'GET /enums/genreV2': async visit => {
    const genres = await (await visit.as('location')).get('/enums/genreV2');
    expect(genres).toContainEqual(expect.objectContaining({ name: 'bossa-nova' }));
  },
  'GET /enums/businessTypesv2': async visit =>
    expectEach(await (await visit.as('location')).get('/enums/businessTypesv2'), {
      name: expect.any(String),
      image: expect.any(String),
      genres: expect.any(Array),
    }),
  'GET /enums/seasons/current': async visit =>
    expectEach(await (await visit.as('location')).get('/enums/seasons/current'), {
      key: expect.any(String),
      isCurrent: expect.any(Boolean),
      startsOn: { month: expect.any(Number), day: expect.any(Number) },
    }),
  'GET /sub-business-types': async visit => {
    const user = await visit.as('location');
    const all = await user.get('/sub-business-types');
    expectEach(all, { key: expect.any(String), translations: { en: expect.any(String) }, active: true });
    const { businessType } = (await visit.records('subBusinessTypes'))[0];
    expect((await user.get(`/sub-business-types?businessType=${businessType}`)).length).toBeLessThan(
      all.length,
    );
  },
};

import { expect } from 'vitest';
import { expectEach, picture, type Cases, type TestedService } from './client';
import {
  DEFAULT_COVER,
  expectInUse,
  ids,
  makePlaylist,
  NEW_SCHEDULE,
  sampleOf,
  SLOT,
  signInBrand,
} from './helpers';
import { IMPORT_JOB, PLAYLIST, TRACK } from './shapes';

const OUTSIDE = '4cOdK2wGLETKBW3PvgPWqT';
const META = { title: 'Far Shore', artist: 'Oda Lind', coverImage: '', releaseYear: '2019' };

export const playlistCases: Cases = {
  'GET /playlists': async service => {
    expectEach(await (await service.as('location')).get('/playlists'), PLAYLIST);
    const { brand, location, zone } = await signInBrand(service);
    const [allowed, kept] = [await makePlaylist(brand, 2), await makePlaylist(brand, 2)];
    await brand.patch(`/zones/${zone.id}`, { authorizedPlaylists: [allowed.id] });
    const library = ids(await location.get('/playlists'));
    expect(library).toContain(allowed.id);
    expect(library).not.toContain(kept.id);
  },
  'GET /playlists/shared': async service => {
    const { brand, location, locationId } = await signInBrand(service);
    const playlist = await makePlaylist(brand, 2, { visibility: 'shared' });
    expect(ids(await location.get('/playlists/shared'))).not.toContain(playlist.id);
    await brand.patch(`/playlists/${playlist.id}/share`, { add: [locationId], remove: [] });
    const shared = await location.get('/playlists/shared');
    expectEach(shared, PLAYLIST);
    expect(ids(shared)).toContain(playlist.id);
  },
  'GET /playlists/:id': async service => {
    const user = await service.as('location');
    const [playlist] = await user.get('/playlists');
    expect(await user.get(`/playlists/${playlist.id}`)).toEqual(playlist);
  },
  'POST /playlists': async service => {
    const user = await service.as('location');
    const [old] = await user.get('/playlists');
    const { id: _id, _id: _, metrics: __, ...rest } = old;
    const copy = await user.post('/playlists', {
      ...rest,
      createdBy: 'somebody',
      addPermissions: true,
      name: 'Copy',
    });
    expect(copy).toMatchObject({ ...PLAYLIST, name: 'Copy', tracks: old.tracks });
    expect(copy.id).not.toBe(old.id);
    const { first_name, last_name } = await user.get('/user/me');
    expect(copy.createdBy).toBe(`${first_name} ${last_name}`);
  },
  'PATCH /playlists/:id': async service => {
    const user = await service.as('location');
    const { id, tracks } = await makePlaylist(user, 3);
    for (const changes of [
      { name: 'Late', shuffle: true, skipExplicit: true },
      { index: 2 },
      { tracks: tracks.toReversed() },
    ])
      expect(await user.patch(`/playlists/${id}`, changes)).toMatchObject({ ...PLAYLIST, ...changes });
    await user.patch('/playlists/liked-tracks', { index: 1 });
  },
  'DELETE /playlists/:id': async service => {
    const user = await service.as('location');
    await expectInUse(user, 'playlist', [await makePlaylist(user, 2), await makePlaylist(user, 3)]);
  },
  'GET /playlists/:id/tracks': async service => {
    const user = await service.as('location');
    const { id, tracks } = await makePlaylist(user, 5);
    const all = await user.get(`/playlists/${id}/tracks`);
    expectEach(all.tracks, TRACK);
    expect([ids(all.tracks), all.waitingTracks]).toEqual([tracks, []]);
    const more = await makePlaylist(user, 0, { tracks: ids(await service.records('tracks')) });
    expect(ids((await user.get(`/playlists/${more.id}/tracks?page=2&limit=200`)).tracks)).toEqual(
      more.tracks.slice(200, 400),
    );
  },
  'POST /playlists/addTrackBulk': async service => {
    const user = await service.as('location');
    const [{ id: track }] = await user.get(sampleOf(1));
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
  'POST /playlists/:id/addTracksBulk': async service => {
    const user = await service.as('location');
    const { id, tracks } = await makePlaylist(user, 3);
    const { id: empty } = await makePlaylist(user, 0);
    await user.post(`/playlists/${empty}/addTracksBulk`, {
      tracks: tracks.map((sourceId: string) => ({ sourceId, source: 'internal' })),
    });
    expect((await user.get(`/playlists/${empty}`)).tracks).toEqual(tracks);
    expect(id).not.toBe(empty);
  },
  'POST /playlists/:id/removeTrack': async service => {
    const user = await service.as('location');
    const { id, tracks } = await makePlaylist(user, 4);
    await user.post(`/playlists/${id}/addTracksBulk`, {
      tracks: [{ sourceId: OUTSIDE, source: 'spotify', meta: META }],
    });
    const gone = [tracks[0], tracks[2], OUTSIDE];
    await Promise.all(gone.map(sourceId => user.post(`/playlists/${id}/removeTrack`, { sourceId })));
    const rest = await user.get(`/playlists/${id}/tracks`);
    expect([ids(rest.tracks), rest.waitingTracks]).toEqual([[tracks[1], tracks[3]], []]);
  },
  'POST /playlists/:id/orderTrack': async service => {
    const user = await service.as('location');
    const { id, tracks } = await makePlaylist(user, 3);
    const [a, b, c] = tracks;
    await user.post(`/playlists/${id}/orderTrack`, { sourceId: a, newIndex: 2 });
    expect((await user.get(`/playlists/${id}`)).tracks).toEqual([b, c, a]);
  },
  'POST /playlists/:id/cover': async service => {
    const user = await service.as('location');
    const { id } = await makePlaylist(user, 1);
    const changed = await user.post(`/playlists/${id}/cover`, picture('cover'));
    expect(changed).toMatchObject({ ...PLAYLIST, hasCustomCover: true });
    expect((await fetch(changed.coverImage)).headers.get('Access-Control-Allow-Origin')).toBe('*');
  },
  'DELETE /playlists/:id/cover': async service => {
    const user = await service.as('location');
    const { id } = await makePlaylist(user, 1);
    await user.post(`/playlists/${id}/cover`, picture('cover'));
    expect(await user.delete(`/playlists/${id}/cover`)).toMatchObject({
      hasCustomCover: false,
      coverImage: DEFAULT_COVER,
    });
  },
  'POST /playlists/from-pre-made': async service => {
    const user = await service.as('location');
    const [premade] = await user.get('/pre-mades/playlists?page=1&limit=40');
    const fields = { preMadePlaylistId: premade.id, addPermissions: true };
    const playlist = await user.post('/playlists/from-pre-made', fields);
    expect(playlist).toMatchObject({ ...PLAYLIST, name: premade.name, preMadeOriginId: premade.id });
    for (const zone of await user.get('/zones')) expect(zone.authorizedPlaylists).toContain(playlist.id);
  },
  'GET /playlists/share/locations': async service =>
    expectEach(await (await service.as('brand-admin')).get('/playlists/share/locations'), {
      _id: expect.any(String),
      id: expect.any(String),
      location_name: expect.any(String),
      email: expect.any(String),
    }),
  'PATCH /playlists/:id/share': async service => {
    const { brand, locationId } = await signInBrand(service);
    const { id } = await makePlaylist(brand, 1);
    const share = (add: string[], remove: string[]) => brand.patch(`/playlists/${id}/share`, { add, remove });
    expect((await share([locationId], [])).sharedWith).toEqual([locationId]);
    expect((await share([], [locationId])).sharedWith).toEqual([]);
  },
  'POST /playlists/duplicate': async service => {
    const { customer, copies } = await copyToCustomer(service);
    expect(copies).toHaveLength(1);
    expect(ids(await customer.get('/playlists'))).toContain(copies[0].id);
  },
  'GET /playlists/syncable': async service => {
    const { copies } = await copyToCustomer(service);
    expectEach(copies, { name: 'Morning', tracksCount: 3, ownerName: expect.any(String) });
  },
  'POST /playlists/sync': async service => {
    const { owner, source, copies, customer } = await copyToCustomer(service);
    await owner.patch(`/playlists/${source.id}`, { tracks: source.tracks.slice(1) });
    await owner.post('/playlists/sync', {
      sourcePlaylistId: source.id,
      targetsourcePlaylistIds: ids(copies),
    });
    expect((await customer.get(`/playlists/${copies[0].id}`)).tracks).toEqual(source.tracks.slice(1));
  },
  'POST /playlists/import': async service => {
    const user = await service.as('location');
    const { id } = await makePlaylist(user, 0);
    const load = (playlistUrl: string) =>
      user.ask('POST', '/playlists/import', { playlistUrl, playlistId: id });
    expect(await load('https://www.deezer.com/de/playlist/908622995')).toMatchObject({
      status: 200,
      body: {
        internalTracks: expect.any(Number),
        externalTracks: expect.any(Number),
        total: expect.any(Number),
      },
    });
    expect((await user.get(`/playlists/${id}`)).tracks.length).toBeGreaterThan(0);
    expect(await load('https://link.deezer.com/s/30abC')).toMatchObject({ status: 200 });
    expect((await load('https://open.spotify.com/playlist/5abc')).body).toEqual({
      jobId: expect.any(String),
    });
    const refusals = {
      'https://example.com/playlist/1': 'Invalid playlist url',
      'https://open.spotify.com/album/1': 'Invalid spotify playlist url',
      'https://www.deezer.com/album/1': 'Invalid deezer playlist url',
      'https://open.spotify.com/playlist/37i9dQZF1DX': 'SPOTIFY_CURATED_PLAYLIST',
    };
    for (const [url, error] of Object.entries(refusals))
      expect(await load(url)).toMatchObject({ status: 400, body: { error, message: expect.any(String) } });
  },
  'GET /playlists/:id/imports': async service => {
    const user = await service.as('location');
    const { id } = await makePlaylist(user, 0);
    const { jobId } = await user.post('/playlists/import', {
      playlistUrl: 'https://open.spotify.com/playlist/5abc',
      playlistId: id,
    });
    const look = () => user.get(`/playlists/${id}/imports`);
    expect(await look()).toMatchObject([{ ...IMPORT_JOB, id: jobId, status: 'pending' }]);
    const later = (seconds: number) =>
      service.change('imports', jobId, { startedAt: Date.now() - seconds * 1000 });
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
  'POST /playlists/search': async service => {
    const user = await service.as('location');
    const outside = (await service.records('outsideTitles'))[0];
    const { titles } = await user.post('/playlists/search', { title: outside.title });
    expect(ids(titles)).toContain(outside.id);
  },
  'POST /media/replace': async service => {
    const user = await service.as('location');
    const [zone] = await user.get('/zones');
    const [from, to] = [await makePlaylist(user, 1), (await user.get('/stations'))[0]];
    await user.patch(`/zones/${zone.id}`, { mediaToPlay: { type: 'playlist', id: from.id } });
    const schedule = await user.post('/calendars', NEW_SCHEDULE);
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

async function copyToCustomer(service: TestedService) {
  const owner = await service.as('super-admin');
  const [client] = await owner.get('/reseller/users');
  const source = await makePlaylist(owner, 3);
  await owner.post('/playlists/duplicate', {
    sourcePlaylistId: source.id,
    impersonatableUserIds: [client.id],
  });
  const customer = service.with(await owner.post('/impersonate', { userId: client.id }));
  const copies = (await owner.get('/playlists/syncable')).filter(
    (copy: { name: string }) => copy.name === source.name,
  );
  return { owner, source, customer, copies };
}

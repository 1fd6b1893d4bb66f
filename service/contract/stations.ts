/*
 * Checks the routes that list, create, change and delete stations, including those that derive a
 * station from a playlist, a track, a pre-made station or a written prompt. Cases create what they
 * need through the API, usually from NEW_STATION, and compare the answer with STATION plus the
 * values they sent. Requests expected to fail go through ask, which exposes the status and the
 * error body.
 */
import { expect } from 'vitest';
import { expectEach, picture, type Cases } from './client';
import { DEFAULT_COVER, expectInUse, makePlaylist, sampleOf, signInBrand } from './helpers';
import { STATION } from './shapes';

/**
 * Kept apart from NEW_STATION because it also serves as the expected answer: these fields must
 * come back unchanged, while addPermissions is only an instruction in the request.
 */
const RECIPE = {
  name: 'Rainy windows',
  description: '',
  bpmRange: [60, 90],
  genres: ['jazz'],
  languages: ['english'],
  targetGroup: { ageGroup: ['25-34'], gender: 'manWoman', styles: ['trendy'] },
};
const NEW_STATION = { ...RECIPE, addPermissions: true };

export const stationCases: Cases = {
  'GET /stations': async service => {
    expectEach(await (await service.as('location')).get('/stations'), STATION);
    // The second half needs two accounts: the brand owns the station and authorizes it for the
    // zone, and the location then finds it in its own list.
    const { brand, location, zone } = await signInBrand(service);
    const station = await brand.post('/stations', NEW_STATION);
    await brand.patch(`/zones/${zone.id}`, { authorizedStations: [station.id] });
    // The location sees the same record as the brand except for userCreated, which is false for a
    // station it did not make.
    expect(await location.get('/stations')).toContainEqual({ ...station, userCreated: false });
  },
  'GET /stations/:id': async service => {
    const user = await service.as('location');
    const [station] = await user.get('/stations');
    // The single route must return the very record that the list holds, with no field more or
    // less.
    expect(await user.get(`/stations/${station.id}`)).toEqual(station);
    const [premade] = await user.get('/pre-mades/stations?limit=40');
    // This route also accepts the id of a pre-made station and returns it in its pre-made form.
    expect(await user.get(`/stations/${premade.id}`)).toEqual(premade);
  },
  'POST /stations': async service => {
    const user = await service.as('location');
    expect(await user.post('/stations', NEW_STATION)).toMatchObject({
      ...STATION,
      ...RECIPE,
      userCreated: true,
    });
  },
  'POST /stations/from-playlist': async service => {
    const user = await service.as('location');
    // make goes through ask so that one helper serves the success and both failures; the station
    // is then found under body.
    const make = (playlistId: string) =>
      user.ask('POST', '/stations/from-playlist', { playlistId, addPermissions: true });
    const { id } = await makePlaylist(user, 5);
    const { body: station } = await make(id);
    // The request sends no name, so the service has to supply one itself.
    expect(station).toMatchObject({ ...STATION, name: 'Morning' });
    expect(station.genres.length).toBeGreaterThan(0);
    const empty = await makePlaylist(user, 0);
    // An existing playlist without tracks gives 400, while an unknown id gives 404. The codes tell
    // a client which of the two happened.
    expect(await make(empty.id)).toMatchObject({ status: 400, body: { code: 'E_EMPTY_PLAYLIST' } });
    expect(await make('gone')).toMatchObject({ status: 404, body: { code: 'E_PLAYLIST_NOT_FOUND' } });
  },
  'POST /stations/from-track': async service => {
    const user = await service.as('location');
    const [track] = await user.get(sampleOf(1));
    const make = (trackId: string) =>
      user.ask('POST', '/stations/from-track', { trackId, addPermissions: true, name: 'Like it' });
    // The name comes from the request, but the genres must be exactly those of the track.
    expect((await make(track.id)).body).toMatchObject({ ...STATION, name: 'Like it', genres: track.genres });
    expect(await make('gone')).toMatchObject({ status: 404, body: { code: 'E_TRACK_NOT_FOUND' } });
  },
  'POST /stations/from-pre-made': async service => {
    const user = await service.as('location');
    const [premade] = await user.get('/pre-mades/stations?limit=40');
    const fields = { preMadeStationId: premade.id, readOnly: false, addPermissions: true };
    const station = await user.post('/stations/from-pre-made', fields);
    expect(station).toMatchObject({ ...STATION, preMadeOriginId: premade.id, userCreated: true });
    // addPermissions makes the service authorize the new station in all of the user's zones, so no
    // separate patch of a zone is needed.
    for (const zone of await user.get('/zones')) expect(zone.authorizedStations).toContain(station.id);
  },
  'POST /stations/suggest': async service => {
    const user = await service.as('location');
    // Taken before the suggestion to show below that suggesting only returns a draft and stores
    // nothing.
    const before = await user.get('/stations');
    expect(await user.post('/stations/suggest', { prompt: 'Calm jazz for a quiet afternoon' })).toMatchObject(
      {
        name: expect.any(String),
        genres: ['jazz'],
      },
    );
    expect(await user.get('/stations')).toEqual(before);
    // Reads the guide anew at each call, so the same helper shows the step before and after a
    // station is created.
    const isDone = async () =>
      (await user.get('/onboarding-guide')).steps.find(({ id }: { id: string }) => id === 'create_ai_station')
        .completed;
    // A suggestion alone must not complete the step; it is the creation on the next line that
    // does.
    expect(await isDone()).toBe(false);
    await user.post('/stations', NEW_STATION);
    expect(await isDone()).toBe(true);
    // A prompt can be refused: the single word Jazz gives 400, where the full sentence above was
    // accepted.
    expect((await user.ask('POST', '/stations/suggest', { prompt: 'Jazz' })).status).toBe(400);
  },
  'PATCH /stations/:id': async service => {
    const user = await service.as('location');
    const station = await user.post('/stations', NEW_STATION);
    const playlist = await makePlaylist(user, 1);
    const changes = { name: 'Sun', genres: ['pop'], instrumentalOnly: true, playlist: playlist.id };
    expect(await user.patch(`/stations/${station.id}`, changes)).toMatchObject({ ...STATION, ...changes });
    // Sending null detaches the playlist, and the field stays in the answer as null instead of
    // disappearing.
    expect((await user.patch(`/stations/${station.id}`, { playlist: null })).playlist).toBeNull();
  },
  'DELETE /stations/:id': async service => {
    const user = await service.as('location');
    await expectInUse(user, 'station', [
      await user.post('/stations', NEW_STATION),
      await user.post('/stations', NEW_STATION),
    ]);
  },
  'POST /stations/:id/cover': async service => {
    const user = await service.as('location');
    const { id } = await user.post('/stations', NEW_STATION);
    expect(await user.post(`/stations/${id}/cover`, picture('cover'))).toMatchObject({
      hasCustomCover: true,
    });
  },
  'DELETE /stations/:id/cover': async service => {
    const user = await service.as('location');
    const { id } = await user.post('/stations', NEW_STATION);
    // No cover was uploaded to this station, so the deletion must also succeed when there is
    // nothing to remove, and answer with the default cover.
    expect(await user.delete(`/stations/${id}/cover`)).toMatchObject({ coverImage: DEFAULT_COVER });
  },
  'GET /stations/:id/available-tracks-count': async service => {
    const user = await service.as('location');
    const [premade] = await user.get('/pre-mades/stations?limit=40');
    // Uses a pre-made station, so the count route must work for stations that the user does not
    // own.
    const { availableTrackCount } = await user.get(`/stations/${premade.id}/available-tracks-count`);
    expect(availableTrackCount).toBeGreaterThan(0);
  },
};

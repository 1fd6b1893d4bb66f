/*
 * Checks the search route and the read-only catalogue around it: pre-made stations and playlists,
 * moods, genres, business types and seasons. The cases sign in as a location and compare answers
 * with shapes from the shapes module. Where a route takes a filter, a case usually takes a real
 * value from an earlier answer or from the service's records, then checks that the filtered answer
 * contains it or is shorter than the full one.
 */
import { expect } from 'vitest';
import { expectEach, type Cases } from './client';
import { ids } from './helpers';
import { PLAYLIST, PREMADE_PLAYLIST, PREMADE_STATION, STATION, TRACK } from './shapes';

export const searchCases: Cases = {
  'GET /search': async service => {
    const user = await service.as('location');
    // The filter names differ from the keys of the answer: title comes back as titles,
    // preMadePlaylist as preMadePlaylists.
    const all = await user.get(
      '/search?q=s&filters=title,station,playlist,preMadeStations,preMadePlaylist&limit=8',
    );
    expectEach(all.titles, TRACK);
    expectEach(all.stations, STATION);
    expectEach(all.playlists, PLAYLIST);
    expectEach(all.preMadeStations, PREMADE_STATION);
    expectEach(all.preMadePlaylists, PREMADE_PLAYLIST);
    // The limit of 8 holds for each list separately, not for the sum of the five.
    for (const list of Object.values(all)) expect((list as unknown[]).length).toBeLessThan(9);
    const [{ title }] = all.titles;
    // A title can contain spaces or an ampersand, which would break the query if it were not
    // encoded.
    const tracks = await user.get(`/search?q=${encodeURIComponent(title)}&filters=title&limit=20`);
    // Kinds that were not asked for are still present, as empty lists, so a caller can read them
    // without a check.
    expect(tracks).toMatchObject({ stations: [], playlists: [], preMadeStations: [], preMadePlaylists: [] });
    expect(tracks.titles[0].title).toBe(title);
    const pop = await user.get('/search?q=&filters=preMadeStations&genres[]=pop&limit=8');
    for (const { genres } of pop.preMadeStations) expect(genres).toContain('pop');
  },
  'GET /pre-mades/stations': async service => {
    const user = await service.as('location');
    const stations = await user.get('/pre-mades/stations?limit=40');
    expectEach(stations, PREMADE_STATION);
    // Stations come in descending order of id: ids a, b, c must arrive as c, b, a. Sorting them as
    // text is enough because they are hex strings of equal length.
    expect(ids(stations)).toEqual(ids(stations).toSorted().toReversed());
    expect(await user.get('/pre-mades/stations?page=2&limit=40')).not.toContainEqual(stations[0]);
    // The key is optional in these entries, so the test looks for one that has it. The filter must
    // then accept the name and the key alike, with equal results.
    const type = (await user.get('/enums/businessTypesv2')).find((entry: { key?: string }) => entry.key);
    const byName = await user.get(`/pre-mades/stations?businessType=${type.name}`);
    expect(await user.get(`/pre-mades/stations?businessType=${type.key}`)).toEqual(byName);
    expect(byName.length).toBeLessThan(stations.length);
  },
  'GET /pre-mades/stations/:id': async service => {
    const user = await service.as('location');
    const [station] = await user.get('/pre-mades/stations?limit=40');
    expect(await user.get(`/pre-mades/stations/${station.id}`)).toEqual(station);
  },
  'GET /pre-mades/playlists': async service => {
    const user = await service.as('location');
    expectEach(await user.get('/pre-mades/playlists?page=1&limit=40'), PREMADE_PLAYLIST);
    const winter = await user.get('/pre-mades/playlists?season=winter&page=1&limit=20');
    for (const { seasons } of winter) expect(seasons).toContain('winter');
  },
  'GET /pre-mades/playlists/:id': async service => {
    const user = await service.as('location');
    const [playlist] = await user.get('/pre-mades/playlists?page=1&limit=40');
    // The tracks themselves are checked on the single playlist, since the shape used for the list
    // says nothing of tracks.
    expectEach((await user.get(`/pre-mades/playlists/${playlist.id}`)).tracks, TRACK);
  },
  'GET /enums/mood': async service => {
    const moods = await (await service.as('location')).get('/enums/mood');
    expectEach(moods, { name: expect.any(String), bpmRange: expect.any(Array) });
    expect(moods[0]).toMatchObject({ name: 'Calm', bpmRange: [0, 45] });
    // The image is loaded with plain fetch, without the signed-in client, so its address must work
    // on its own.
    expect((await fetch(moods[0].images.default)).ok).toBe(true);
  },
  'GET /enums/genreV2': async service => {
    const genres = await (await service.as('location')).get('/enums/genreV2');
    expect(genres).toContainEqual(expect.objectContaining({ name: 'bossa-nova' }));
  },
  'GET /enums/businessTypesv2': async service =>
    expectEach(await (await service.as('location')).get('/enums/businessTypesv2'), {
      name: expect.any(String),
      image: expect.any(String),
      genres: expect.any(Array),
    }),
  'GET /enums/seasons/current': async service =>
    expectEach(await (await service.as('location')).get('/enums/seasons/current'), {
      key: expect.any(String),
      isCurrent: expect.any(Boolean),
      startsOn: { month: expect.any(Number), day: expect.any(Number) },
    }),
  'GET /sub-business-types': async service => {
    const user = await service.as('location');
    const all = await user.get('/sub-business-types');
    expectEach(all, { key: expect.any(String), translations: { en: expect.any(String) }, active: true });
    // The business type comes straight from the stored records, so at least one record has it; the
    // filtered list must still leave some others out.
    const { businessType } = (await service.records('subBusinessTypes'))[0];
    expect((await user.get(`/sub-business-types?businessType=${businessType}`)).length).toBeLessThan(
      all.length,
    );
  },
};

/*
 * Checks the routes for single tracks, filtered track samples, previews, liked and banned marks,
 * and track reports. The cases for the two marks come from one factory, markCases, and are spread
 * into the exported object, since only the word in the path differs. Most cases first draw a
 * random sample to get a real track id, so they assert rules that hold for whichever track comes
 * up instead of fixed titles.
 */
import { expect } from 'vitest';
import { expectEach, type Cases, type TestedService } from './client';
import { ids, makePlaylist, sampleOf } from './helpers';
import { TRACK } from './shapes';

/**
 * Holds only the fields that the callbacks below read. isrc is optional because a track can lack
 * it.
 */
type Track = {
  id: string;
  artistName: string;
  genres: string[];
  bpm: number;
  isInstrumental: boolean;
  isrc?: string;
};

/** Liked and banned tracks behave alike. */
function markCases(mark: 'liked' | 'banned'): Cases {
  const start = async (service: TestedService) => {
    const user = await service.as('new');
    const [track]: Track[] = await user.get(sampleOf(1));
    // The optional access keeps an empty sample from throwing here; the assertions of the case
    // then fail on the missing id.
    return { user, id: track?.id };
  };
  // The mark is part of the computed keys, so the liked and banned sets can be spread into one
  // object without replacing each other.
  return {
    [`GET /${mark}`]: async service => {
      const { user, id } = await start(service);
      await user.put(`/${mark}`, { songIds: [id] });
      const { songs } = await user.get(`/${mark}`);
      expectEach(songs, TRACK);
    },
    [`PUT /${mark}`]: async service => {
      const { user, id } = await start(service);
      expect(await user.put(`/${mark}`, { songIds: [id] })).toEqual({ localPermission: true });
      // Only likes show up in the user record. The exact match also needs an account that starts
      // without any, which is why start signs in as new.
      if (mark === 'liked') expect((await user.get('/user/me')).love).toEqual([id]);
      expect(await user.get(`/playlists/${mark}-tracks/tracks`)).toMatchObject({ tracks: [{ id }] });
    },
    [`POST /${mark}/delete`]: async service => {
      const { user, id } = await start(service);
      await user.put(`/${mark}`, { songIds: [id] });
      // The second round sends an id that was never marked, so removing something absent must
      // leave the list just as empty.
      for (const gone of [id, 'unknown']) await user.post(`/${mark}/delete`, { songIds: [gone] });
      expect(await user.get(`/${mark}`)).toEqual({ songs: [] });
    },
  };
}

export const trackCases: Cases = {
  'GET /track/:id': async service => {
    const user = await service.as('location');
    const [{ id }] = await user.get(sampleOf(1));
    expect(await user.get(`/track/${id}`)).toMatchObject({ ...TRACK, url: TRACK.file });
  },
  'GET /tracks': async service => {
    const user = await service.as('location');
    expectEach(await user.get(sampleOf(7)), TRACK);
    // Adds a tempo range to every query: [65, 105] becomes bpmRange[]=65&bpmRange[]=105. The
    // default of 0 to 200 is wide, so that the other filter decides the result.
    const find = async (filter: string, tempo = [0, 200]): Promise<Track[]> => {
      const found = await user.get(sampleOf(200, `bpmRange[]=${tempo.join('&bpmRange[]=')}&${filter}`));
      // every() is true for an empty array, so without this check a filter that finds nothing
      // would pass. The filter is given as the message to show which query failed.
      expect(found.length, filter).toBeGreaterThan(0);
      return found;
    };
    expect((await find('genres[]=pop')).every(({ genres }) => genres.includes('pop'))).toBe(true);
    expect((await find('', [65, 105])).every(({ bpm }) => bpm >= 65 && bpm <= 105)).toBe(true);
    expect((await find('isInstrumental=true')).every(track => track.isInstrumental)).toBe(true);
    expect(await find('explicit=false')).not.toContainEqual(expect.objectContaining({ isExplicit: true }));
    // The matcher compares the whole array: a track with mainstream as its only style is refused,
    // but one that also has another style would pass.
    expect(await find('styles[]=trendy')).not.toContainEqual(
      expect.objectContaining({ styles: ['mainstream'] }),
    );
    const french = await find('languages[]=french');
    expect(french).not.toContainEqual(expect.objectContaining({ languages: ['english'] }));
    // A language filter must still let instrumental tracks through, as they have no sung language
    // to compare.
    expect(french).toContainEqual(expect.objectContaining({ isInstrumental: true }));
    const artists = (await find('')).map(({ artistName }) => artistName);
    // A set drops duplicates, so equal sizes mean that no artist appears twice in the sample.
    expect(new Set(artists).size).toBe(artists.length);
    expect(await user.get(sampleOf(20))).not.toEqual(await user.get(sampleOf(20)));
    // The playlist receives the ids of all tracks but the first. Excluding it must leave that one
    // track, although the limit allows 15.
    const [left, ...tracks] = ids(await service.records('tracks'));
    const { id } = await makePlaylist(user, 0, { tracks });
    expect(ids(await user.get(`/tracks?limit=15&isRandom=true&excludePlaylist=${id}`))).toEqual([left]);
  },
  'GET /tracks/previews': async service => {
    const user = await service.as('location');
    const { isrc } = (await user.get(sampleOf(100))).find((track: Track) => track.isrc);
    const { previews } = await user.get(`/tracks/previews?isrcs=${isrc},XXZZZ0000000`);
    // The previews come in the order of the request, and a well-formed code without a track still
    // gets an entry, marked as unavailable.
    expect(previews).toMatchObject([
      { isrc, url: expect.any(String), available_preview: true },
      { isrc: 'XXZZZ0000000', available_preview: false },
    ]);
    const sound = await fetch(previews[0].url, { method: 'HEAD' });
    expect(sound.headers.get('Content-Type')).toBe('audio/wav');
    // A malformed code is treated differently from an unknown one: it makes the whole request
    // fail, even beside a valid code.
    expect((await user.ask('GET', `/tracks/previews?isrcs=${isrc},nonsense`)).status).toBe(400);
  },
  ...markCases('liked'),
  ...markCases('banned'),
  'GET /track-reports/types': async service => {
    const { reportTypes } = await (await service.as('location')).get('/track-reports/types');
    expect(reportTypes).toContain('should-be-explicit');
  },
  'POST /track-reports': async service => {
    const user = await service.as('location');
    const [{ id }] = await user.get(sampleOf(1));
    await user.post('/track-reports', { trackId: id, reportType: 'other', reason: 'Ends early' });
    expect(await service.records('trackReports')).toMatchObject([{ trackId: id, reason: 'Ends early' }]);
  },
};

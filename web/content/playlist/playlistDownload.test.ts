/*
 * Tests which playlist and which audio files a download uses, against a store whose requests get
 * prepared answers. One test follows a pre-made playlist to its copy in the library, the other
 * follows tracks to their files.
 */
import { expect, it } from 'vitest';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { normalizePlaylist, normalizePremadePlaylist } from '../../core/playlists/playlistRecords';
import { createTestStore, refuse } from '../../core/store/testStore';
import { song } from '../../library/tracks/trackTesting';
import { findPlaylistToKeep, findTracksToKeep } from './playlistDownload';

it("downloads the library's copy of a pre-made playlist, and creates it if there is none", async () => {
  const made = { ...normalizePlaylist({ id: 'copy' }), preMadeOriginId: 'pre' };
  const { store, sentTo } = createTestStore({
    answers: {
      'POST /playlists/from-pre-made': made,
      'GET /playlists/copy': made,
      'GET /playlists': [],
      'GET /playlists/shared': [],
    },
  });
  const premade = normalizePremadePlaylist({ id: 'pre' });
  expect(await store.dispatch(findPlaylistToKeep(premade, true))).toMatchObject({ id: 'copy' });
  // The service answers with empty lists here, and still the second search has to end at the same
  // copy without a second POST.
  await store.dispatch(yourLibraryActions.fetchMyPlaylists());
  expect(await store.dispatch(findPlaylistToKeep(premade, true))).toMatchObject({ id: 'copy' });
  expect(sentTo('POST /playlists/from-pre-made')).toHaveLength(1);
});

it.each([
  { what: 'the tracks on screen', track: { url: 'sound' }, files: ['sound', ''] },
  { what: 'other tracks that the service lists', track: refuse(500), files: ['listed'] },
])('finds the audio files of $what', async ({ track, files }) => {
  createTestStore({
    answers: { 'GET /track/a': track, 'GET /playlists/p/tracks': { tracks: [{ id: 'b', file: 'listed' }] } },
  });
  // The Spotify track gets no file, which is fine while another track has one. If 'a' has none
  // either, the list of the service replaces both tracks.
  const shown = [song('a'), song('2takD7CRMt1y7rHjWqLAeB', { source: 'spotify' })];
  const tracks = await findTracksToKeep('p', shown);
  expect(tracks.map(({ file }) => file)).toEqual(files);
});

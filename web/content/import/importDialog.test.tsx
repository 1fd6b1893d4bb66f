// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { useLocation } from 'react-router';
import { expect, it, vi } from 'vitest';
import { refuse } from '../../core/store/testStore';
import { uiActions } from '../../core/ui/uiActions';
import { draw } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { PLAYLIST_IMPORT_JOBS_CHANGED } from './importJobs';
import { PlaylistImportModal } from './PlaylistImportModal';
import { usePlaylistImportLauncher } from './usePlaylistImportLauncher';

// The tests find fields and buttons by their English texts, so these must be loaded first.
startTexts();

/**
 * An output element has the implicit role status, by which place() finds it.
 */
const Place = () => <output>{useLocation().pathname}</output>;
const LINK = 'https://open.spotify.com/playlist/4Xb9Kq';

/**
 * Draws the dialog with a service that gives the passed answer to the import request. Without a
 * playlist id the dialog has to create a playlist first, which gets the id "new".
 */
async function open(answer: unknown, playlistId?: string) {
  const page = draw(
    <>
      <PlaylistImportModal />
      <Place />
    </>,
    {},
    { 'POST /playlists': { _id: 'new' }, 'POST /playlists/import': () => answer, 'GET /playlists': [] },
  );
  // Opened through the store, as in the app; the async act lets the resulting updates settle
  // before a test goes on.
  await act(async () =>
    page.store.dispatch(uiActions.openPlaylistImportModal({ playlistId, source: 'spotify' })),
  );
  return { ...page, ui: () => page.store.getState().ui };
}

const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
/**
 * A string name must match the whole label, so "Import into playlist" wouldn't do. The async act
 * also waits for the mocked requests that the click sets off.
 */
const submit = () => act(async () => fireEvent.click(screen.getByRole('button', { name: 'Import' })));
const place = () => screen.getByRole('status').textContent;

// Covers the background case: an answer with only a job id leads to the window event, not to
// counts.
it('validates the fields, imports into a new playlist and opens its page', async () => {
  const announced = vi.fn();
  addEventListener(
    PLAYLIST_IMPORT_JOBS_CHANGED,
    event => announced(event instanceof CustomEvent && event.detail),
    {
      once: true,
    },
  );
  const { sentTo, ui } = await open({ jobId: 'j1' });
  // An unfinished link shows no error while typing; only the failed submit below brings it up.
  await act(async () => type('Spotify Playlist URL', 'https://'));
  expect(screen.queryByText('Please enter a valid Spotify playlist URL')).toBeNull();
  await submit();
  await screen.findByText('Please enter a valid Spotify playlist URL');

  // The link is now valid but the name is still missing, and that alone must keep any playlist
  // from being created.
  type('Spotify Playlist URL', LINK);
  await submit();
  screen.getByText('Please enter a playlist name');
  expect(sentTo('POST /playlists')).toEqual([]);

  // The spaces around the name check that it is trimmed before it is sent.
  type('Name of the playlist', ' Harbour ');
  await submit();
  expect(sentTo('POST /playlists')[0]?.body).toMatchObject({ name: 'Harbour' });
  expect(announced).toHaveBeenCalledWith({ playlistId: 'new' });
  expect(ui().playlistImportModalOpen).toBe(false);
  expect(place()).toBe('/playlist/new');
});

// The refusal comes after the playlist was created. The second submit must reuse its id, hence one
// creation but two import requests, with the dialog still open on the same page.
it('does not create a second playlist for a retry after an invalid link', async () => {
  const { sentTo, ui } = await open(refuse(400, { error: 'Invalid playlist url' }));
  type('Name of the playlist', 'Harbour');
  type('Spotify Playlist URL', LINK);
  await submit();
  screen.getByText('Please enter a valid Spotify playlist URL');
  screen.getByText('Import into playlist');
  await submit();
  expect(sentTo('POST /playlists')).toHaveLength(1);
  expect(sentTo('POST /playlists/import')).toHaveLength(2);
  expect(ui().playlistImportModalOpen).toBe(true);
  expect(place()).toBe('/');
});

// The counts in the answer mark a finished import. The answer has no externalTracks, and toEqual
// ignores the undefined field that results. As the playlist was given, the page stays the same.
it('shows the result if the service has imported before it responds', async () => {
  const { ui } = await open({ internalTracks: 3, total: 4 }, 'p1');
  type('Spotify Playlist URL', LINK);
  await submit();
  expect(ui().playlistImportResult).toEqual({
    internalTracks: 3,
    total: 4,
    source: 'spotify',
    playlistId: 'p1',
  });
  expect(place()).toBe('/');
});

// The source travels in the router state, so the output joins the path and the state into one
// string to check both. The button is called Import so that submit() works here too.
it('creates a playlist and tells its page to open the import dialog', async () => {
  function Launcher() {
    const { createPlaylistAndTriggerImport } = usePlaylistImportLauncher();
    const { pathname, state } = useLocation();
    return (
      <>
        <button onClick={() => void createPlaylistAndTriggerImport('deezer')}>Import</button>
        <output>{pathname + JSON.stringify(state)}</output>
      </>
    );
  }
  draw(<Launcher />, {}, { 'POST /playlists': { _id: 'new' }, 'GET /playlists': [] });
  await submit();
  expect(place()).toBe('/playlist/new{"openPlaylistImport":"deezer"}');
});

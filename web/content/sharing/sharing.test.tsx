// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { refuse } from '../../core/store/testStore';
import { draw } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { DuplicateDialog } from './ClientDialogs';
import { SharePlaylistModal } from './SharePlaylistModal';

// Runs before the tests, which find buttons and fields by their English texts.
startTexts();

/**
 * The awaited `act` lets promise callbacks that follow from the click run, so the next line sees
 * the state after quick responses.
 */
const press = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));
/**
 * Takes a pattern because the name of a checkbox joins all the text in its row, such as the name
 * and the email address.
 */
const tick = (name: RegExp) => fireEvent.click(screen.getByRole('checkbox', { name }));

/**
 * Each id equals the name, which makes the expected request bodies readable.
 */
const locations = ['Harbour', 'Old Town', 'Riverside'].map(name => ({
  _id: name,
  location_name: name,
  email: `${name}@velmira.example`,
}));

it('publishes a playlist and only sends the changed locations', async () => {
  // This record has no shared locations, unlike the response below. Removing Harbour can therefore
  // only be expected if the dialog starts from the reloaded playlist.
  const playlist = normalizePlaylist({ _id: 'p1', name: 'Terrace', visibility: 'private' });
  const onClose = vi.fn();
  const { requests } = draw(
    <SharePlaylistModal isOpen playlist={playlist} onClose={onClose} />,
    {},
    {
      'GET /playlists/p1': { ...playlist, sharedWith: ['Harbour', 'Old Town'] },
      'GET /playlists/share/locations': locations,
      'PATCH /playlists/p1': playlist,
      'PATCH /playlists/p1/share': playlist,
    },
  );
  // Has to come first: the locations are disabled while the playlist is private. `findByRole` also
  // waits until the panel has replaced the skeleton.
  fireEvent.click(await screen.findByRole('switch'));
  tick(/Harbour/);
  // Leaves only Riverside in the list, whatever the case of the letters. Old Town is hidden but
  // still chosen, so it must appear in neither `add` nor `remove`.
  fireEvent.change(screen.getByPlaceholderText('Search locations...'), { target: { value: 'RIVER' } });
  await press('Select All');
  await press('Save');
  // Compares the order too: the visibility has to be sent before the locations.
  expect(requests.filter(({ method }) => method === 'PATCH').map(({ path, body }) => [path, body])).toEqual([
    ['/playlists/p1', { visibility: 'shared' }],
    ['/playlists/p1/share', { add: ['Riverside'], remove: ['Harbour'] }],
  ]);
  expect(onClose).toHaveBeenCalledOnce();
});

const clients = [
  { _id: 'a', email: 'office@gym.example', company_name: 'Gym' },
  { _id: '', email: 'office@gym.example', company_name: 'Gym without id' },
];

// `sent` holds one list of ids for each expected request, so an empty array means that none is
// sent. The dialog closes once in each case. The first pattern is anchored and includes the start
// of the address, so it doesn't match the other client of the same company.
it.each([
  { ticked: [/^Gym office/, /without id/], sent: [['a']] },
  { ticked: [/without id/], sent: [] },
  { ticked: [], sent: [] },
])('copies a playlist to the selected clients with an id: $ticked', async ({ ticked, sent }) => {
  const onClose = vi.fn();
  const { sentTo } = draw(
    <DuplicateDialog playlistId="p1" onClose={onClose} />,
    { users: { users: clients } },
    { 'POST /playlists/duplicate': {}, 'GET /playlists/syncable': [] },
  );
  ticked.forEach(tick);
  await press('Duplicate');
  expect(sentTo('POST /playlists/duplicate').map(({ body }) => body)).toEqual(
    sent.map(impersonatableUserIds => ({ sourcePlaylistId: 'p1', impersonatableUserIds })),
  );
  // The syncable playlists are requested once after a copy, and not at all if nothing was copied.
  expect(sentTo('GET /playlists/syncable')).toHaveLength(sent.length);
  expect(onClose).toHaveBeenCalledOnce();
});

it('stays open if the request fails', async () => {
  // Keeps the expected error out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const onClose = vi.fn();
  draw(
    <DuplicateDialog playlistId="p1" onClose={onClose} />,
    { users: { users: clients } },
    { 'POST /playlists/duplicate': refuse(500) },
  );
  tick(/^Gym office/);
  await press('Duplicate');
  screen.getByText('Failed to duplicate playlist');
  expect(onClose).not.toHaveBeenCalled();
});

it.each([
  {
    dialog: SharePlaylistModal,
    save: 'Save',
    held: 'PATCH /playlists/p1/share',
  },
  { dialog: DuplicateDialog, save: 'Duplicate', held: 'POST /playlists/duplicate' },
])('a late response to "$save" does not close another dialog', async ({ dialog: Dialog, save, held }) => {
  let answer = () => {};
  // The promise runs its callback at once, so `answer` is replaced before the dialog is drawn. The
  // response then waits until the test calls it.
  const later = new Promise<object>(resolve => (answer = () => resolve({})));
  const onClose = vi.fn();
  const playlist = normalizePlaylist({ _id: 'p1', name: 'Terrace', visibility: 'shared' });
  const { unmount, sentTo } = draw(
    <Dialog isOpen playlist={playlist} playlistId="p1" onClose={onClose} />,
    { users: { users: clients } },
    {
      'GET /playlists/p1': playlist,
      'GET /playlists/share/locations': locations,
      'GET /playlists/syncable': [],
      // Replaces the response of just the request under test. The playlist is already shared, so
      // saving it sends no change of visibility before this one.
      [held]: () => later,
    },
  );
  // Any change will do, as without one no request would be sent. `findAllByRole` fails if there is
  // no checkbox, so the fallback only satisfies the type.
  fireEvent.click((await screen.findAllByRole('checkbox'))[0] ?? document.body);
  await press(save);
  expect(sentTo(held)).toHaveLength(1);
  // Must come before the answer: the dialog has to be gone when its request completes.
  unmount();
  await act(async () => answer());
  expect(onClose).not.toHaveBeenCalled();
});

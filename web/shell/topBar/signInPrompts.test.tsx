// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, it } from 'vitest';
import { resizeWindow } from '../../kit/screen/testWindow';
import { LibrarySignInCard } from '../../library/LibrarySignInCard';
import { draw } from '../../library/rows/rowTesting';
import { SongView } from '../../library/tracks/rows/SongView';
import { SongsTable } from '../../library/tracks/table/SongsTable';
import { useRowCells } from '../../library/tracks/table/SongsTableContext';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { doubleClick, findRow, song } from '../../library/tracks/trackTesting';
import { startTexts } from '../../texts/language';
import { UserSection } from './UserSection';

startTexts();
beforeEach(() => resizeWindow(1300));

const track = song('a', { coverImage: 'a.jpg' });
const { index, title, liked, actions } = TRACK_COLUMNS;

const Row = () => (
  <SongView {...useRowCells()} song={track} index={0} context={{ songs: [track], index: 0 }} />
);

const isShown = (text: string) => {
  const popover = screen.queryByText(text)?.closest('.ant-popover');
  return popover ? !popover.classList.contains('ant-popover-hidden') : false;
};

it('asks signed-out users to sign in when they play or like a track, with one message at a time', async () => {
  const { store, requests } = draw(
    <>
      <UserSection />
      <LibrarySignInCard />
      <SongsTable
        columns={[index, title, liked, actions]}
        storageKey="orvalia:test-columns"
        items={[track]}
        renderItem={() => <Row />}
      />
    </>,
    { auth: { user: null } },
  );
  const { player } = store.getState();
  doubleClick(findRow('Song a'));
  expect(store.getState().ui.loginModalItem).toBe('a.jpg');
  expect(store.getState().player).toEqual(player);

  fireEvent.click(screen.getByRole('button', { name: 'Add to Liked Songs' }));
  await waitFor(() => expect(isShown('You’re logged out')).toBe(true));
  expect(store.getState().ui.loginModalItem).toBeNull();

  fireEvent.contextMenu(findRow('Song a'));
  const entry = screen.getByText('Add to playlist').closest('li') ?? document.body;
  for (const element of [entry, ...entry.children]) fireEvent.mouseEnter(element);
  const create = await screen.findByRole('menuitem', { name: 'New playlist' });
  await act(async () => void fireEvent.click(create));
  await waitFor(() => expect(isShown('Create a playlist')).toBe(true));
  await waitFor(() => expect(isShown('You’re logged out')).toBe(false));
  expect(requests).toEqual([]);
});

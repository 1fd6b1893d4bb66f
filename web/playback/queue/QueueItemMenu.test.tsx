// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { createTestStore } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Track } from '../../core/tracks/trackTypes';
import { startTexts } from '../../texts/language';
import { playerSlice } from '../state/playerSlice';
import { QueueItemMenu } from './QueueItemMenu';

startTexts();

const song = (served: Partial<Track> = {}) => ({ ...normalizeTrack({ id: 't', ...served }), queueId: 1 });

const user: User = {
  id: 'u1',
  email: '',
  first_name: '',
  last_name: '',
  role: 'location-admin',
  permissions: ['track:like'],
};

const theirs = normalizePlaylist({ id: 'q', name: 'Brand' });

function openMenu(menu: Pick<ComponentProps<typeof QueueItemMenu>, 'track' | 'queueAction'>) {
  const made = createTestStore({
    playerReducer: playerSlice.reducer,
    state: {
      auth: { user },
      yourLibrary: {
        myPlaylists: [normalizePlaylist({ id: 'p', name: 'Bar' }), theirs],
        mySharedPlaylists: [theirs],
        loads: { mySharedPlaylists: { result: 'answered' } },
      },
    },
  });
  render(
    <Provider store={made.store}>
      <QueueItemMenu {...menu}>
        <p>row</p>
      </QueueItemMenu>
    </Provider>,
  );
  fireEvent.contextMenu(screen.getByText('row'));
  return made;
}

it.each(['New playlist', 'Bar'])(
  '"%s" tells the user if the brand has not granted the permission',
  async entry => {
    const { store, sentTo } = openMenu({ track: song(), queueAction: 'remove' });
    const parent = screen.getByText('Add to playlist').closest('li') ?? document.body;
    for (const part of [parent, ...parent.children]) fireEvent.mouseEnter(part);
    fireEvent.click(await screen.findByRole('menuitem', { name: entry }));
    expect(screen.queryByRole('menuitem', { name: theirs.name })).toBeNull();
    expect(store.getState().ui.permissionsModalOpen).toBe(true);
    expect(sentTo('POST /playlists')).toEqual([]);
  },
);

it.each([
  { name: 'of our catalogue', track: song(), offered: ['Add to playlist', 'Save to Liked Songs'] },
  { name: 'of another catalogue', track: song({ source: 'spotify' }), offered: ['Add to playlist'] },
  { name: 'without an id', track: song({ id: 'device:Tide:' }), offered: [] },
])('the menu of a playing track $name offers only what the service can save', ({ track, offered }) => {
  openMenu({ track });
  const entries = screen.getAllByRole('menuitem');
  const enabled = entries.filter(entry => entry.getAttribute('aria-disabled') !== 'true');
  expect(enabled.map(({ textContent }) => textContent)).toEqual(offered);
});

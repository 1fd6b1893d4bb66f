// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { createTestStore } from '../../core/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { startTexts } from '../../texts/language';
import { playerSlice } from '../state/playerSlice';
import { QueueItemMenu } from './QueueItemMenu';

startTexts();

it.each(['New playlist', 'Bar'])('"%s" says when the brand has not granted it', async entry => {
  const user: User = {
    id: 'u1',
    email: '',
    first_name: '',
    last_name: '',
    role: 'location-admin',
    permissions: [],
  };
  const { store, sentTo } = createTestStore({
    playerReducer: playerSlice.reducer,
    state: { auth: { user }, yourLibrary: { myPlaylists: [normalizePlaylist({ id: 'p', name: 'Bar' })] } },
  });
  render(
    <Provider store={store}>
      <QueueItemMenu track={{ ...normalizeTrack({ id: 't' }), queueId: 1 }} queueAction="remove">
        <p>row</p>
      </QueueItemMenu>
    </Provider>,
  );
  fireEvent.contextMenu(screen.getByText('row'));
  const parent = screen.getByText('Add to playlist').closest('li') ?? document.body;
  for (const part of [parent, ...parent.children]) fireEvent.mouseEnter(part);
  fireEvent.click(await screen.findByRole('menuitem', { name: entry }, { timeout: 10_000 }));
  expect(store.getState().ui.permissionsModalOpen).toBe(true);
  expect(sentTo('POST /playlists')).toEqual([]);
});

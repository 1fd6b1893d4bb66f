import { expect, it } from 'vitest';
import { writeSession } from '../service/session';
import { createTestStore, refuse } from '../store/testStore';
import { playlistsApi } from './playlistsApi';

const sessionOf = (token: string, expiresAt: string) => ({
  token,
  refreshToken: 'r',
  expiresAt,
  refreshTokenExpiresAt: '2100-01-01T00:00:00Z',
});

it('copies to other customers go out as the super admin, whatever becomes of the session', async () => {
  const { sentTo } = createTestStore({
    answers: { 'POST /playlists/duplicate': refuse(401), 'POST /v1/token': refuse(401) },
  });
  writeSession('token', sessionOf('customer', '2020-01-01T00:00:00Z'));
  writeSession('admin_token', sessionOf('admin', '2020-01-01T00:00:00Z'));
  const request = { sourcePlaylistId: 'p', impersonatableUserIds: ['u'] };
  await expect(playlistsApi.duplicatePlaylist(request)).rejects.toMatchObject({ status: 401 });
  const bearers = sentTo('POST /playlists/duplicate').map(({ headers }) => headers.get('Authorization'));
  expect(bearers).toEqual(['Bearer admin']);
});

it('a new playlist keeps its name and takes the options over the defaults', async () => {
  const { sentTo } = createTestStore({ answers: { 'POST /playlists': { _id: 'p' } } });
  const playlist = await playlistsApi.createPlaylist('Mine', { name: 'Other', visibility: 'private' });
  expect(playlist.id).toBe('p');
  expect(sentTo('POST /playlists')[0]?.body).toEqual({
    index: 0,
    shuffle: false,
    description: '',
    visibility: 'private',
    addPermissions: true,
    name: 'Mine',
  });
});

it('the metrics of a playlist always have their lists', async () => {
  createTestStore({ answers: { 'GET /playlists/p': { _id: 'p', metrics: { duration: 90, moods: null } } } });
  const { metrics } = await playlistsApi.getPlaylist('p');
  expect(metrics).toEqual({ duration: 90, genres: [], moods: [] });
});

it.each(['', '..'])('refuses "%s" as an id instead of reaching another resource', async id => {
  const { requests } = createTestStore();
  await expect((async () => playlistsApi.getPlaylist(id))()).rejects.toThrow();
  expect(requests).toEqual([]);
});

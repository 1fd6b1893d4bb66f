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

it("copies to other customers are sent with the super admin's session, also after a 401", async () => {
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

it('a new playlist has the given name, and the options replace the defaults', async () => {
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

it('missing genres and moods of a playlist are read as empty lists', async () => {
  createTestStore({ answers: { 'GET /playlists/p': { _id: 'p', metrics: { duration: 90, moods: null } } } });
  const { metrics } = await playlistsApi.getPlaylist('p');
  expect(metrics).toEqual({ duration: 90, genres: [], moods: [] });
});

it.each(['', '..'])('refuses "%s" as an id, which would lead to another endpoint', async id => {
  const { requests } = createTestStore();
  await expect((async () => playlistsApi.getPlaylist(id))()).rejects.toThrow();
  expect(requests).toEqual([]);
});

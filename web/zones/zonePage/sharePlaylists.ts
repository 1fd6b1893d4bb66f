/*
 * Makes selected playlists playable in a zone by sharing those that its location cannot use yet.
 * The thunk takes the user's id from the store and narrows the media items to playlists;
 * sharePlaylistsWithLocation then picks the missing ones and sends the requests for each. Only the
 * thunk catches errors, so a direct caller of sharePlaylistsWithLocation has to handle them.
 */
import { selectUserId } from '../../core/auth/authSelectors';
import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { inOrder } from '../../core/requests/inOrder';
import { sendAll } from '../../core/requests/settleAll';
import type { AppThunk } from '../../core/store/storeTypes';
import { showGeneralError } from '../../core/toasts';
import type { Zone } from '../../core/zones/zoneTypes';
import type { MediaItem } from '../../media/mediaItem';

/**
 * Without a locationId there is nothing to share with, and the check below answers true.
 */
type Place = { locationId: string | undefined; currentUserId: string | null };

/** A location can play its own playlists and those that are shared with it. */
export const isPlaylistAvailableToLocation = (
  { sharedWith }: Pick<Playlist, 'sharedWith'>,
  { locationId, currentUserId }: Place,
) => !locationId || locationId === currentUserId || Boolean(sharedWith?.includes(locationId));

const share = ({ id, visibility }: Playlist, locationId: string) =>
  inOrder(`sharing of playlist ${id}`, async () => {
    // Awaited first, so a playlist whose visibility cannot be changed is not sent to the location.
    // One that is already "shared" skips this request.
    if (visibility !== 'shared') await playlistsApi.updatePlaylist(id, { visibility: 'shared' });
    await playlistsApi.sharePlaylist(id, [locationId], []);
  });

/** Resolves to the number of playlists that were shared. */
export async function sharePlaylistsWithLocation(
  playlists: readonly Playlist[],
  selectedIds: readonly string[],
  locationId: string,
  currentUserId: string | null,
): Promise<number> {
  // If "a" and "b" are selected and only "a" has the location in sharedWith, just "b" is left and
  // the result is 1. Selected ids without a matching playlist are ignored. If the location is the
  // current user, nothing is left.
  const missing = playlists.filter(
    playlist =>
      selectedIds.includes(playlist.id) &&
      !isPlaylistAvailableToLocation(playlist, { locationId, currentUserId }),
  );
  await sendAll(missing, playlist => share(playlist, locationId));
  return missing.length;
}

/** Shares playlists with the zone's location, so that the zone can play them. Never rejects: the user sees errors. */
export const sharePlaylistsWithZone =
  (
    { locationId }: Zone,
    items: readonly MediaItem[],
    selectedIds: readonly string[],
  ): AppThunk<Promise<void>> =>
  async (_, getState) => {
    if (!locationId) return;
    const playlists = items.filter(item => item.type === 'PLAYLIST');
    try {
      const userId = selectUserId(getState());
      await sharePlaylistsWithLocation(playlists, selectedIds, locationId, userId);
    } catch (error) {
      logError('Failed to share playlists with a location:', error);
      showGeneralError();
    }
  };

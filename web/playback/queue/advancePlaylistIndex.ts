/*
 * Saves the play position of a playlist after the given tracks, computed from the order that the
 * page knows. A failed request is logged and not passed on to the caller.
 */
import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { isCutOff } from '../../core/service/network';
import { inTime } from '../../core/service/outages';
import type { AppThunk } from '../../core/store/storeTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { findSource, nextPlaylistIndexAfter, orderedPlaylistTracks } from '../start/playlistContext';

/** The service hands out an ordered playlist from its play position on. */
export const advancePlaylistIndex =
  (context: MediaContext | null | undefined, ids: string[]): AppThunk<Promise<void>> =>
  async (_, getState) => {
    if (isCutOff()) return;
    const source = findSource(getState(), context);
    const index = nextPlaylistIndexAfter(orderedPlaylistTracks(getState(), source) ?? [], ids);
    // Compared with undefined because 0 is a valid index, the start of the playlist. An unknown
    // order is treated as an empty list above.
    if (!source || index === undefined) return;
    try {
      await inTime(playlistsApi.updatePlaylist(source.id, { index }));
    } catch (error) {
      logError('Failed to advance playlist index:', error);
    }
  };

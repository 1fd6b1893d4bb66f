import { selectUserId } from '../auth/authSelectors';
import { isGone } from '../pages/leaveIfGone';
import { fetchPlaylist, refreshPlaylist, refreshPlaylistAndTracks } from '../playlists/playlistOperations';
import { startLatest } from '../requests/latest';
import { fetchSchedule } from '../schedules/scheduleOperations';
import { fetchStation, refreshStation } from '../stations/stationOperations';
import {
  contentCreated,
  itemGone,
  mediaDeleted,
  mediaEdited,
  trackLiked,
  trackUnliked,
} from '../store/serviceEvents';
import type { AppThunk, Listen } from '../store/storeTypes';
import type { AuthorizedMediaType } from '../zones/zoneTypes';
import {
  fetchLikeSongs,
  fetchMyPlaylists,
  fetchMySchedules,
  fetchMyStations,
  reloadLibrary,
} from './libraryOperations';
import { selectIsTrackLiked, selectLibraryItemById } from './librarySelectors';

const LOADS: Record<AuthorizedMediaType, () => AppThunk<unknown>> = {
  station: fetchMyStations,
  playlist: fetchMyPlaylists,
  schedule: fetchMySchedules,
};

const RELOAD_DELAY_MS = 1_500;

export function startLibraryEffects(listen: Listen): void {
  // The page shows an edit at once. The list is reloaded later, because the service may be slow to update it.
  for (const actionCreator of [contentCreated, mediaEdited, mediaDeleted] as const)
    listen({
      actionCreator,
      effect: async ({ payload: { type } }, { delay, dispatch, getState }) => {
        const isLatest = startLatest(`reload of ${type}s`);
        await delay(RELOAD_DELAY_MS);
        if (!isLatest()) return;
        void dispatch(LOADS[type]());
        const { playlist, station } = getState();
        if (type === 'playlist' && playlist.playlist)
          void dispatch(refreshPlaylistAndTracks(playlist.playlist.id));
        if (type === 'station' && station.station) void dispatch(refreshStation(station.station.id));
      },
    });
  // After a like, loads the list of liked tracks if it isn't loaded yet.
  listen({
    actionCreator: trackLiked,
    effect: (_, { dispatch }) => void dispatch(fetchLikeSongs()),
  });
  // The user's record also lists the liked tracks. If it differs after a reload, another computer has changed them.
  listen({
    predicate(action, now, before) {
      if (trackLiked.match(action) || trackUnliked.match(action)) return false;
      const { love } = now.auth.user ?? {};
      if (!love || love === before.auth.user?.love || selectUserId(now) !== selectUserId(before))
        return false;
      return love.length !== now.likedSongs.total || love.some(id => !selectIsTrackLiked(now, id));
    },
    effect: (_, { dispatch }) => void dispatch(fetchLikeSongs({ force: true })),
  });
  // If the item was deleted, or the user may no longer see it, it is removed from all lists.
  for (const { rejected } of [fetchPlaylist, refreshPlaylist, fetchStation, fetchSchedule]) {
    listen({
      actionCreator: rejected,
      effect: ({ error, meta }, { getState, dispatch }) => {
        if (!isGone(error)) return;
        dispatch(itemGone({ id: meta.arg }));
        if (selectLibraryItemById(getState(), meta.arg)) dispatch(reloadLibrary());
      },
    });
  }
}

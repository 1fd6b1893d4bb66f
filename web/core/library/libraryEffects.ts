import { selectUserId } from '../auth/authSelectors';
import { isGone } from '../pages/leaveIfGone';
import { fetchPlaylist, refreshPlaylist } from '../playlists/playlistOperations';
import { fetchSchedule } from '../schedules/scheduleOperations';
import { fetchStation } from '../stations/stationOperations';
import { itemGone, trackLiked } from '../store/serviceEvents';
import type { Listen } from '../store/storeTypes';
import { fetchLikeSongs, renewLibrary } from './libraryOperations';
import { selectIsTrackLiked, selectLibraryItemById } from './librarySelectors';

export function startLibraryEffects(listen: Listen): void {
  // The first like of a session brings the list in; later ones are shown before they are sent.
  listen({
    actionCreator: trackLiked,
    effect: (_, { dispatch }) => void dispatch(fetchLikeSongs()),
  });
  // The user's record names the liked tracks as well: another computer has changed them.
  listen({
    predicate(_, now, before) {
      const { love } = now.auth.user ?? {};
      if (!love || love === before.auth.user?.love || selectUserId(now) !== selectUserId(before))
        return false;
      return love.length !== now.likedSongs.total || love.some(id => !selectIsTrackLiked(now, id));
    },
    effect: (_, { dispatch }) => void dispatch(fetchLikeSongs({ force: true })),
  });
  // What another computer has deleted would lead to no page again.
  for (const { rejected } of [fetchPlaylist, refreshPlaylist, fetchStation, fetchSchedule]) {
    listen({
      actionCreator: rejected,
      effect: ({ error, meta }, { getState, dispatch }) => {
        if (!isGone(error)) return;
        dispatch(itemGone({ id: meta.arg }));
        if (selectLibraryItemById(getState(), meta.arg)) dispatch(renewLibrary());
      },
    });
  }
}

import { isGone } from '../leaveIfGone';
import { fetchPlaylist } from '../playlists/playlistOperations';
import { fetchSchedule } from '../schedules/scheduleOperations';
import { trackLiked } from '../serviceEvents';
import { fetchStation } from '../stations/stationOperations';
import type { Listen } from '../storeTypes';
import { fetchLikeSongs, renewLibrary } from './libraryOperations';
import { selectLibraryItemById } from './librarySelectors';

export function startLibraryEffects(listen: Listen): void {
  // The first like of a session brings the list in; later ones are shown before they are sent.
  listen({
    actionCreator: trackLiked,
    effect: (_, { dispatch }) => void dispatch(fetchLikeSongs()),
  });
  // What another computer has deleted would lead to no page again.
  for (const { rejected } of [fetchPlaylist, fetchStation, fetchSchedule]) {
    listen({
      actionCreator: rejected,
      effect: ({ error, meta }, { getState, dispatch }) => {
        if (isGone(error) && selectLibraryItemById(getState(), meta.arg)) dispatch(renewLibrary());
      },
    });
  }
}

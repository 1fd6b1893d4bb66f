/*
 * Decides what a press on a row does, given the signed-in user, the track and the player's state.
 * The branches of `activateSong` run from the strictest to the most general, so their order
 * matters: sign-in, obstacles, previews, pause, resume, and at last a new start. `SongView` uses
 * the same obstacle check to mark rows as skipped.
 */
import type { RootState } from '../../../core/store/rootState';
import type { AppThunk } from '../../../core/store/storeTypes';
import { findObstacle, isExternalTrack } from '../../../core/tracks/trackRules';
import { uiActions } from '../../../core/ui/uiActions';
import { isMusicOrZoneLoading, resumePlaying, setPause } from '../../../playback/commands/commandOperations';
import { getCachedPreviewUrl } from '../../../playback/previews/previewCache';
import {
  externalTrackIsrc,
  playExternalTrackPreview,
  playTrackPreview,
} from '../../../playback/previews/previewOperations';
import { newPress } from '../../../playback/start/press';
import { startPlayingContext } from '../../../playback/start/startOperations';
import { showObstacle } from '../../../playback/start/obstacleToasts';
import { isRemotePlaybackActive } from '../../../playback/state/playerSelectors';
import type { SongViewProps } from './songViewTypes';

type Row = Pick<SongViewProps, 'song' | 'context' | 'playlist'>;

/** Why the user can't play the track. Null for signed-out users, who are asked to sign in first. */
export const selectRowObstacle = ({ auth: { user } }: RootState, { song, playlist }: Row) =>
  user && findObstacle(song, { user, skipExplicit: playlist?.skipExplicit });

/** Handles a click on a row. For a station's track, returns a promise that resolves when the preview has loaded. */
export const activateSong =
  (row: Row): AppThunk<Promise<void> | undefined> =>
  (dispatch, getState) => {
    const { song, context } = row;
    const { auth, player } = getState();
    const isCurrent = player.currentTrack?.id === song.id;
    const isLoading = player.loading && player.playWhenReady && player.loadingTrackId === song.id;
    // A second press while the track is on its way does nothing. If it loads without being due to
    // play, the press still counts.
    if (isLoading) return;
    const obstacle = selectRowObstacle(getState(), row);
    if (!auth.user) {
      dispatch(uiActions.openLoginModal(song.coverImage));
    } else if (obstacle && !isCurrent) {
      // The current track passes despite an obstacle, so that it can still be paused.
      showObstacle(obstacle);
    } else if (context?.previewTrack) {
      // The only branch that returns a promise, which the row uses to show that it is loading.
      return dispatch(playTrackPreview(context.previewTrack));
    } else if (isExternalTrack(song)) {
      // Reads the cache only. `usePreviewUrl` fills it while the row is on screen, so a press
      // before that has no effect.
      const canPreview = getCachedPreviewUrl(externalTrackIsrc(song)) && !isRemotePlaybackActive(getState());
      if (canPreview) void dispatch(playExternalTrackPreview(song));
    } else if (isCurrent && player.playing) {
      void dispatch(setPause());
    } else if (isCurrent && !isMusicOrZoneLoading(getState())) {
      newPress();
      void dispatch(resumePlaying());
    } else if (context) {
      // The pressed song replaces any track that the context names itself. Without a context,
      // nothing starts.
      void dispatch(startPlayingContext({ ...context, track: song }));
    }
  };

import { isExternalTrack } from '../../../core/search/searchRules';
import type { AppThunk } from '../../../core/storeTypes';
import { uiActions } from '../../../core/ui/uiActions';
import { resumePlaying, setPause } from '../../../playback/commands/commandOperations';
import { getCachedPreviewUrl } from '../../../playback/previews/previewCache';
import {
  externalTrackIsrc,
  playExternalTrackPreview,
  playTrackPreview,
} from '../../../playback/previews/previewOperations';
import { startPlayingContext } from '../../../playback/start/startOperations';
import { isRemotePlaybackActive } from '../../../playback/state/playerSelectors';
import type { SongViewProps } from './songViewTypes';

/** What a press on a row does. Gives a promise when a preview is being fetched. */
export const activateSong =
  ({
    song,
    context,
    isSkipped,
  }: Pick<SongViewProps, 'song' | 'context' | 'isSkipped'>): AppThunk<Promise<void> | undefined> =>
  (dispatch, getState) => {
    const { auth, player } = getState();
    const isLoading = player.loading && player.loadingTrackId === song.id;
    if (isLoading || isSkipped) return;
    if (!auth.user) {
      dispatch(uiActions.openLoginModal(song.coverImage));
    } else if (context?.previewTrack) {
      return dispatch(playTrackPreview(context.previewTrack));
    } else if (isExternalTrack(song)) {
      const canPreview = getCachedPreviewUrl(externalTrackIsrc(song)) && !isRemotePlaybackActive(getState());
      if (canPreview) void dispatch(playExternalTrackPreview(song));
    } else if (player.currentTrack?.id === song.id) {
      void dispatch(player.playing ? setPause() : resumePlaying());
    } else if (context) {
      void dispatch(startPlayingContext(context));
    }
  };

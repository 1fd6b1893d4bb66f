import { takeIntoLibrary } from '../../core/library/takeIntoLibrary';
import { logError } from '../../core/log';
import { selectZonesModalActions } from '../../core/modals/selectZonesModalSlice';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { showGeneralError } from '../../core/toasts';
import { isExternalTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { uiActions } from '../../core/ui/uiActions';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { isMusicOrZoneLoading, resumePlaying, setPause } from '../commands/commandOperations';
import { selectRemotePlayTargets } from '../playTo/playTo';
import { playExternalTrackPreview, playTrackPreview } from '../previews/previewOperations';
import { isRemotePlaybackActive, remoteSupportsCommand } from '../state/playerSelectors';
import type { PlayRequest } from '../state/playerTypes';
import { newPress } from './press';
import { startPlayingContext } from './startOperations';
import { findPlayObstacle, showObstacle } from './obstacleToasts';

/** What a card or header hands to its play button. */
export type PlayContext = PlayRequest & { previewTrack?: Track };

export type PlayTarget = {
  context: PlayContext;
  /** The player already has this item. */
  isCurrent: boolean;
  /** Cover of the item. */
  image?: string;
  mediaName?: string;
  /** A click asks which devices should play the item, unless this computer plays the current zone. */
  preferRemotePlayTo?: boolean;
};

/** False if this computer plays the current zone: then one click starts the music. */
function asksForDevice(state: RootState) {
  const zone = selectCurrentZone(state);
  const playsHere = zone !== null && !isStreamingDeviceZone(zone);
  return !playsHere && selectRemotePlayTargets(state).hasRemoteTargets;
}

const preview =
  (track: Track, run: (track: Track) => AppThunk<Promise<void>>): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const refusal = findPlayObstacle(getState(), track, null);
    if (refusal) showObstacle(refusal);
    else await dispatch(run(track));
  };

/** Handles a click on a play button. Returns a promise if the user has to wait. */
export const pressPlay =
  ({
    context,
    isCurrent,
    image,
    mediaName,
    preferRemotePlayTo,
  }: PlayTarget): AppThunk<Promise<unknown> | undefined> =>
  (dispatch, getState) => {
    const { auth, player } = getState();
    const { mediaToPlay: media, previewTrack, songs, index = 0 } = context;
    const song = songs?.[index];
    // After the last track of an item, or after a preview, there is nothing to resume.
    const hasPaused = isRemotePlaybackActive(getState())
      ? remoteSupportsCommand(getState(), 'resume')
      : player.currentTrack !== null && !player.currentTrack.isPreview;
    const canResume =
      isCurrent && hasPaused && !isMusicOrZoneLoading(getState()) && media?.type !== 'premadePlaylist';
    if (!auth.user && image) {
      dispatch(uiActions.openLoginModal(image));
    } else if (previewTrack) {
      return dispatch(preview(previewTrack, playTrackPreview));
    } else if (song && isExternalTrack(song)) {
      return dispatch(preview(song, playExternalTrackPreview));
    } else if (isCurrent && player.playing) {
      void dispatch(setPause());
    } else if (canResume) {
      newPress();
      void dispatch(resumePlaying());
    } else if (preferRemotePlayTo && media && asksForDevice(getState())) {
      dispatch(selectZonesModalActions.open({ ...media, name: mediaName, coverImage: image }));
    } else if (media?.type === 'premadePlaylist' || media?.type === 'premadeStation') {
      return dispatch(playFromLibrary(context, media));
    } else {
      return dispatch(startPlayingContext(context));
    }
  };

/** Zones play only media from the library, so a pre-made item is copied into it first. */
const playFromLibrary =
  (context: PlayContext, media: MediaContext): AppThunk<Promise<void>> =>
  async dispatch => {
    const type = media.type === 'premadeStation' ? 'station' : 'playlist';
    const press = newPress();
    let id: string;
    try {
      ({ id } = await dispatch(takeIntoLibrary(type, media.id)));
    } catch (error) {
      logError('Error adding to the library:', error);
      return showGeneralError();
    }
    await dispatch(startPlayingContext({ ...context, mediaToPlay: { type, id } }, press));
  };

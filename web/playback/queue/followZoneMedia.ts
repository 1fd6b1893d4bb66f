import type { AppThunk } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { initializePlayerFromZone } from '../start/zoneTakeover';
import { selectSoundSource } from '../state/playerSelectors';
import { takeOutOfQueue } from './changeQueue';
import { findFilling } from './fillQueue';
import { nextTrack } from './queueOperations';
import { refillQueue } from './refillQueue';

/** The zone was given other music: after its current track the page goes over to that. */
export const followZoneMedia = (): AppThunk<Promise<unknown>> => async (dispatch, getState) => {
  const zone = selectCurrentZone(getState());
  const own = zone?.mediaToPlay;
  const isOther = () => getState().player.mediaToPlay?.id !== own?.id;
  if (!own || !isOther() || selectSoundSource(getState()) === 'device') return;
  const { currentTrack, playing, loading } = getState().player;
  if (!currentTrack && !playing && !loading) return dispatch(initializePlayerFromZone(zone));
  // It may come from a start of this page. What played before goes on until that has its queue.
  await dispatch(findFilling());
  if (selectCurrentZone(getState())?.id !== zone.id) return;
  // What was to follow a list of songs.
  dispatch(takeOutOfQueue(({ media }) => media !== undefined && media.id !== own.id));
  if (!getState().player.mediaToPlay) return;
  if (isOther()) await dispatch(refillQueue());
  // A schedule was silent until its next slot.
  if (playing && !currentTrack) await dispatch(nextTrack(null));
};

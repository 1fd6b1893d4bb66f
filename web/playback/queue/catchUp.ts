import type { AppThunk } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { payContexts } from '../start/zoneContext';
import { takeOutOfQueue } from './changeQueue';
import { refillQueue } from './refillQueue';

/** The network is back: the zones learn what was chosen without it, and the queue gets what it lacks. */
export const catchUp = (): AppThunk => (dispatch, getState) => {
  dispatch(payContexts());
  dispatch(takeOutOfQueue(({ isFromDisk = false, isAddedByHand }) => isFromDisk && !isAddedByHand));
  if (selectCurrentZone(getState()) && getState().player.isQueueAwaited) void dispatch(refillQueue());
};

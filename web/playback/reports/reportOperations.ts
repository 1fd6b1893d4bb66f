import { logError } from '../../core/log';
import { isCutOff } from '../../core/network';
import { getOfflineManager } from '../../core/offline';
import { playerApi } from '../../core/playback/playerApi';
import type { RootState } from '../../core/rootState';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { listenedSeconds } from './listenedTime';
import { sendingLastTrack } from '../state/playerChanges';
import { createPlayerOperation } from '../state/playerOperation';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import { isSameEntry } from '../queue/queuedTracks';

/** A track counts as played once a zone has heard more of it. */
export const COUNTED_AFTER_S = 30;

function isDue({ player }: RootState) {
  const { currentTrack, wasTracked, sendingTrack } = player;
  const isCounted = currentTrack && !currentTrack.isPreview && !wasTracked && !sendingTrack;
  return Boolean(isCounted) && listenedSeconds() > COUNTED_AFTER_S;
}

/** Plays from a time without a network, which the host has kept. */
async function reportOfflinePlays(): Promise<void> {
  const host = getOfflineManager();
  if (!host) return;
  try {
    const ids = [...new Set((await host.getPlayedTracksQueue()).filter(Boolean))];
    if (ids.length === 0) return;
    await playerApi.reportPlayedTracks(ids);
    await host.clearPlayedTracksQueue();
  } catch (error) {
    logError('Failed to flush offline played tracks', error);
  }
}

/** Reports the current track's play; gives the place in the queue of the entry that is done with it. */
export const reportPlay = createPlayerOperation(
  'increaseTime',
  async (_, { getState, dispatch }): Promise<number | undefined> => {
    const { currentTrack } = getState().player;
    const zone = selectCurrentZone(getState());
    if (!currentTrack || !zone || isRemotePlaybackActive(getState())) return undefined;
    dispatch(sendingLastTrack(true));
    try {
      // A failure leaves the play unreported, and the next second tries again.
      if (isCutOff()) await getOfflineManager()?.enqueuePlayedTrack(currentTrack.id);
      else await playerApi.setLastPlayed(currentTrack.id, zone.id);
    } finally {
      // The next track may be sending its own report by now.
      if (isSameEntry(getState().player.currentTrack, currentTrack)) dispatch(sendingLastTrack(false));
    }
    if (!isCutOff()) void reportOfflinePlays();
    return currentTrack.queueId;
  },
  { condition: (_, { getState }) => isDue(getState()) },
);

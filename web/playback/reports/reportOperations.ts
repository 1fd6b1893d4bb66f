import { selectUserId } from '../../core/auth/authSelectors';
import { inThisSession } from '../../core/auth/inThisSession';
import { logError } from '../../core/log';
import { getOfflineManager } from '../../core/offline';
import { playerApi } from '../../core/playback/playerApi';
import { inOrder } from '../../core/requests/inOrder';
import { isDesktopOffline } from '../../core/service/network';
import { withTimeout, isRefusal } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import type { RootState } from '../../core/store/rootState';
import { isServedTrack } from '../../core/tracks/trackRules';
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
  if (!currentTrack || currentTrack.isPreview || !isServedTrack(currentTrack)) return false;
  return !wasTracked && !sendingTrack && listenedSeconds() > COUNTED_AFTER_S;
}

/** What this user heard without a network, which the host has kept. */
async function reportOfflinePlays(userId: string): Promise<void> {
  const host = getOfflineManager();
  if (!host) return;
  try {
    await inOrder('plays without a network', async () => {
      const ids = await inThisSession(host.getPlayedTracksQueue(userId));
      if (ids.length === 0) return;
      await playerApi.reportPlayedTracks([...new Set(ids)]);
      await host.clearPlayedTracksQueue(userId, ids.length);
    });
  } catch (error) {
    logError('Failed to flush offline played tracks', error);
  }
}

async function tellPlay(trackId: string, zoneId: string, userId: string): Promise<void> {
  if (isDesktopOffline()) {
    await getOfflineManager()?.enqueuePlayedTrack(trackId, userId);
    return;
  }
  // One that is merely slow would count twice if it were sent again; one on a line that died ends with that.
  await withTimeout(playerApi.setLastPlayed(trackId, zoneId), TIMEOUT_MS.longWork);
  void reportOfflinePlays(userId);
}

/** Reports the current track's play; gives the place in the queue of the entry that is done with it. */
export const reportPlay = createPlayerOperation(
  'increaseTime',
  async (_, { getState, dispatch }): Promise<number | undefined> => {
    const { currentTrack } = getState().player;
    const zone = selectCurrentZone(getState());
    const userId = selectUserId(getState());
    if (!currentTrack || !zone || !userId || isRemotePlaybackActive(getState())) return undefined;
    dispatch(sendingLastTrack(true));
    for (let pauseMs = 1_000; isSameEntry(getState().player.currentTrack, currentTrack); pauseMs *= 2) {
      const isOver = await tellPlay(currentTrack.id, zone.id, userId).then(() => true, isRefusal);
      if (isOver) break;
      await new Promise(resolve => setTimeout(resolve, pauseMs));
    }
    return currentTrack.queueId;
  },
  { condition: (_, { getState }) => isDue(getState()) },
);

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

/** A track counts as played after more than this many seconds. */
export const COUNTED_AFTER_S = 30;

function isDue({ player }: RootState) {
  const { currentTrack, wasTracked, sendingTrack } = player;
  if (!currentTrack || currentTrack.isPreview || !isServedTrack(currentTrack)) return false;
  return !wasTracked && !sendingTrack && listenedSeconds() > COUNTED_AFTER_S;
}

/** Reports the tracks that the user played offline, which the host has stored. */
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

async function sendPlay(trackId: string, zoneId: string, userId: string): Promise<void> {
  if (isDesktopOffline()) {
    await getOfflineManager()?.enqueuePlayedTrack(trackId, userId);
    return;
  }
  // A long timeout, because a slow report would count twice if it were retried. If the network fails, `withTimeout`
  // rejects at once.
  await withTimeout(playerApi.setLastPlayed(trackId, zoneId), TIMEOUT_MS.longWork);
  void reportOfflinePlays(userId);
}

/** Reports that the current track was played. Resolves to its `queueId` once the report needs no more retries. */
export const reportPlay = createPlayerOperation(
  'increaseTime',
  async (_, { getState, dispatch }): Promise<number | undefined> => {
    const { currentTrack } = getState().player;
    const zone = selectCurrentZone(getState());
    const userId = selectUserId(getState());
    if (!currentTrack || !zone || !userId || isRemotePlaybackActive(getState())) return undefined;
    dispatch(sendingLastTrack(true));
    for (let pauseMs = 1_000; isSameEntry(getState().player.currentTrack, currentTrack); pauseMs *= 2) {
      const isOver = await sendPlay(currentTrack.id, zone.id, userId).then(() => true, isRefusal);
      if (isOver) break;
      await new Promise(resolve => setTimeout(resolve, pauseMs));
    }
    return currentTrack.queueId;
  },
  { condition: (_, { getState }) => isDue(getState()) },
);

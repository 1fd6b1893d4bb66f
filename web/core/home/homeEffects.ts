import type { RootState } from '../rootState';
import type { Listen } from '../storeTypes';
import { fetchRecentlyPlayed } from './homeOperations';

const readMusic = ({ zones: { currentZone } }: RootState) => [currentZone?.id, currentZone?.mediaToPlay?.id];

/** What was played is that of the current zone, and music that was just started stands there at once. */
export const startHomeEffects = (listen: Listen) =>
  listen({
    predicate(_, now, before) {
      const [zoneId, mediaId] = readMusic(now);
      const [formerZoneId, formerMediaId] = readMusic(before);
      if (!zoneId || !formerZoneId || !now.home.loads.recentlyPlayed) return false;
      return zoneId !== formerZoneId || mediaId !== formerMediaId;
    },
    effect: (_, { dispatch }) => void dispatch(fetchRecentlyPlayed({ force: true })),
  });

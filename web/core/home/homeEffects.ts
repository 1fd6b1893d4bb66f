import type { RootState } from '../rootState';
import type { Listen } from '../storeTypes';
import { fetchRecentlyPlayed } from './homeOperations';

const readMusic = ({ zones: { currentZone } }: RootState) => [currentZone?.id, currentZone?.mediaToPlay?.id];

/** Music that was just started stands at once among what was played. */
export const startHomeEffects = (listen: Listen) =>
  listen({
    predicate(_, now, before) {
      const [zoneId, mediaId] = readMusic(now);
      const [formerZoneId, formerMediaId] = readMusic(before);
      return zoneId === formerZoneId && mediaId !== formerMediaId && Boolean(now.home.loads.recentlyPlayed);
    },
    effect: (_, { dispatch }) => void dispatch(fetchRecentlyPlayed({ force: true })),
  });

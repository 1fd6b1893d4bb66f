import type { Listen } from '../store/storeTypes';
import { fetchRecentlyPlayed, selectPlayedZoneId } from './homeOperations';

/** Reloads "Recently played" when the current zone changes, or gets other media. */
export const startHomeEffects = (listen: Listen) =>
  listen({
    predicate(_, now, before) {
      const zoneId = selectPlayedZoneId(now);
      const formerZoneId = selectPlayedZoneId(before);
      if (!zoneId || !formerZoneId || !now.home.loads.recentlyPlayed) return false;
      const [zone, formerZone] = [now.zones.currentZone, before.zones.currentZone];
      const isNewMusic = zone && formerZone && zone.mediaToPlay?.id !== formerZone.mediaToPlay?.id;
      return zoneId !== formerZoneId || Boolean(isNewMusic);
    },
    effect: (_, { dispatch }) => void dispatch(fetchRecentlyPlayed({ force: true })),
  });

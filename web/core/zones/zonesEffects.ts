import { startLatest } from '../requests/latest';
import { contentCreated, itemGone, zoneNotFound } from '../store/serviceEvents';
import type { Listen } from '../store/storeTypes';
import { authorizeContentInAllZones } from './authorizationOperations';
import { STALE_LIST_MS } from './changeZone';
import { zoneSaved, zonesChanged } from './zonesActions';
import { fetchUserZones, findPendingChoice, reloadMissingZones } from './zonesOperations';

const FIRST_RETRY_DELAY_MS = 1_000;
const MAX_RETRY_DELAY_MS = 15_000;

export function startZonesEffects(listen: Listen): void {
  listen({
    actionCreator: contentCreated,
    effect: async ({ payload: { type, id, isAllowed } }, { dispatch, take }) => {
      // The response may lack the id of the new item.
      if (isAllowed || !id) return;
      const offer = dispatch(authorizeContentInAllZones({ type, contentId: id }));
      // The item is added to each zone by a request of its own, maybe hundreds. If it is deleted meanwhile, the rest
      // isn't sent.
      await Promise.race([offer, take(action => itemGone.match(action) && action.payload.id === id)]);
      offer.abort();
    },
  });
  // `GET /zones` may be stale right after a change.
  listen({
    predicate: action =>
      zoneSaved.match(action) ||
      zonesChanged.match(action) ||
      (contentCreated.match(action) && !!action.payload.isAllowed),
    effect: async (_, { delay, dispatch }) => {
      const isLatest = startLatest('reload of zones');
      await delay(STALE_LIST_MS);
      if (isLatest()) void dispatch(fetchUserZones());
    },
  });
  listen({ actionCreator: zoneNotFound, effect: (_, { dispatch }) => void dispatch(fetchUserZones()) });
  let retryDelayMs = FIRST_RETRY_DELAY_MS;
  listen({
    actionCreator: fetchUserZones.fulfilled,
    effect: () => void (retryDelayMs = FIRST_RETRY_DELAY_MS),
  });
  listen({
    actionCreator: fetchUserZones.rejected,
    // Retries by itself: when a shop's computer starts in the morning, nobody may be there to click on "Try again".
    effect: async (_, { delay, dispatch }) => {
      const isLatest = startLatest('missing zones');
      const delayMs = retryDelayMs;
      retryDelayMs = Math.min(retryDelayMs * 2, MAX_RETRY_DELAY_MS);
      await delay(delayMs);
      // Otherwise the retry would replace a zone that the user has just chosen, and that is still loading.
      await findPendingChoice();
      if (isLatest()) dispatch(reloadMissingZones());
    },
  });
}

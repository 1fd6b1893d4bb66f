/*
 * Derives the visible locations from the store in stages: the stored locations get their current
 * zones, brand admins lose the default location, and then filters and order apply. The stages are
 * memoized and also keep the objects of unchanged locations, so a change to one zone needn't
 * redraw the whole list. The status selector combines the loads of zones and locations, and the
 * remaining ones read or count what is stored.
 */
import { createSelector } from '@reduxjs/toolkit';
import { selectIsBrandAdmin } from '../auth/authSelectors';
import { listStatus, type ListStatus } from '../store/followLoad';
import type { RootState } from '../store/rootState';
import {
  dropDefaultLocations,
  filterLocations,
  hasFilters,
  withCurrentZones,
  reuseLocations,
  sortLocations,
} from './locationRules';
import type { Location } from './locationTypes';

/** Unchanged locations stay the same objects as in the last result. */
function reusing<Given extends unknown[]>(build: (...given: Given) => Location[]) {
  // Each call of `reusing` has its own `held` list. Selectors must not share one, or each would
  // compare its result with that of another.
  let held: Location[] = [];
  return (...given: Given) => (held = reuseLocations(held, build(...given)));
}

/**
 * These locations carry the zones from the time of loading; `selectLocationsWithZones` brings them
 * up to date.
 */
const selectLocations = ({ locations }: RootState) => locations.locations;

export const selectLocationsWithZones = createSelector(
  [selectLocations, ({ zones }: RootState) => zones.zones],
  reusing(withCurrentZones),
);

/** The zones of all locations that the user sees. Brand admins don't see their default location. */
export const selectLocationZones = createSelector(
  [selectLocationsWithZones, selectIsBrandAdmin],
  (locations, isBrandAdmin) => dropDefaultLocations(locations, isBrandAdmin).flatMap(({ zones }) => zones),
);

/**
 * Gathers the filters in an object that is replaced only if one of the five changes. If the slice
 * itself were the input, every loading flag would make the filtered list compute again.
 */
const selectFilters = createSelector(
  [
    ({ locations }: RootState) => locations.search,
    ({ locations }: RootState) => locations.status,
    ({ locations }: RootState) => locations.source,
    ({ locations }: RootState) => locations.subscription,
    ({ locations }: RootState) => locations.paymentDue,
  ],
  (search, status, source, subscription, paymentDue) => ({
    search,
    status,
    source,
    subscription,
    paymentDue,
  }),
);

export const selectLocationPaymentStatus = ({ locations }: RootState) => locations.paymentStatus;

export const selectFilteredLocations = createSelector(
  [
    selectLocationsWithZones,
    selectFilters,
    selectLocationPaymentStatus,
    ({ locations }: RootState) => locations.orderBy,
    ({ locations }: RootState) => locations.orderDirection,
    selectIsBrandAdmin,
  ],
  reusing((locations, filters, paymentStatus, orderBy, orderDirection, isBrandAdmin) => {
    const shown = dropDefaultLocations(locations, isBrandAdmin);
    // Only the filters need the payment status; without any, the list goes to the sorting as it
    // is.
    const kept = hasFilters(filters) ? filterLocations(shown, filters, paymentStatus) : shown;
    return sortLocations(kept, orderBy, orderDirection);
  }),
);

/**
 * Counts the zones that pass the filters, not all zones of the locations shown: a location with
 * one active and one inactive zone can add just 1.
 */
export const selectFilteredZonesCount = (state: RootState) =>
  selectFilteredLocations(state).reduce((count, { zones }) => count + zones.length, 0);

/**
 * Ignores the filters, and reads the stored list, since the count doesn't depend on current zones.
 */
export const selectLocationsCount = (state: RootState) =>
  dropDefaultLocations(selectLocations(state), selectIsBrandAdmin(state)).length;

/** Whether the list of locations is filled, empty, loading or failed, regardless of its filters. */
export function selectLocationsStatus({ locations, zones }: RootState): ListStatus {
  const status = listStatus(locations, 'locations');
  // Locations are requested after the zones, and incomplete without them.
  const isIncomplete = status === 'waiting' || zones.zones.length === 0;
  // A failed load of the zones makes the whole list fail if locations are still waiting or there
  // are no zones. While locations are being requested, or once both lists are filled, the status
  // of the locations themselves counts.
  return isIncomplete && zones.hasFailed && !locations.loads.locations?.awaited ? 'failed' : status;
}

/**
 * False during a reload of a filled list, so the list can stay visible. It is true before the
 * first request, as `loading` starts as true.
 */
export const selectLocationsInitialLoading = ({ locations }: RootState) =>
  locations.loading && locations.locations.length === 0;

/**
 * The slice state includes the filter fields, so it can be passed as the filters.
 */
export const selectHasLocationFilters = ({ locations }: RootState) => hasFilters(locations);

export const selectPendingInvitations = ({ locations }: RootState) => locations.pendingInvitations;
export const selectPendingInvitationsLoading = ({ locations }: RootState) =>
  locations.pendingInvitationsLoading;
export const selectPendingInvitationsLoaded = ({ locations }: RootState) =>
  locations.pendingInvitationsLoaded;
export const selectPendingInvitationActionById = ({ locations }: RootState) =>
  locations.pendingInvitationsActionById;

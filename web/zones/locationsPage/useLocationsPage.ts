/*
 * Gathers what the locations page needs to render. Values from the store form a `situation`, and
 * `resolveSection` derives the visible section from it and the `tab` parameter on every render, so
 * the section lives in the URL and not in React state. Effects remove a mistaken tab and fetch the
 * payment status and, for brand admins, the pending invitations. The view mode is kept apart from
 * this, in local state and storage.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import {
  fetchLocationPaymentStatus,
  fetchPendingLocationInvitations,
} from '../../core/locations/locationsOperations';
import {
  selectFilteredZonesCount,
  selectLocationsCount,
  selectLocationsStatus,
  selectPendingInvitations,
  selectPendingInvitationsLoaded,
} from '../../core/locations/locationsSelectors';
import { useQueryChange, withValues } from '../../core/pages/useQueryChange';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { readStoredChoice, writeStoredChoice } from '../../core/store/stored';
import {
  isDiagramAvailable,
  isSectionAllowed,
  opensOnInvitations,
  resolveSection,
  type LocationsSection,
} from './locationsSection';
import { useLocationFiltersInUrl } from './useLocationFiltersInUrl';
import { useZonesReload } from './useZonesReload';

export type LocationsViewMode = 'list' | 'grid';

const VIEW_KEY = 'locations_view_mode';
const VIEW_MODES: readonly LocationsViewMode[] = ['list', 'grid'];
/** With more locations, cards are the default. */
const MAX_IN_LIST = 3;

export function useLocationsPage() {
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const totalLocationsCount = useAppSelector(selectLocationsCount);
  const totalZonesCount = useAppSelector(selectFilteredZonesCount);
  const pendingInvitationCount = useAppSelector(selectPendingInvitations).length;
  const areInvitationsLoaded = useAppSelector(selectPendingInvitationsLoaded);
  const locationsStatus = useAppSelector(selectLocationsStatus);

  const [searchParams] = useSearchParams();
  const tab = searchParams.get('tab');
  const changeQuery = useQueryChange();
  // 'empty' counts as loaded, too: otherwise an account with 0 locations would seem to be loading
  // forever and never open on its invitations.
  const situation = {
    isBrandAdmin,
    areLocationsLoaded: locationsStatus === 'filled' || locationsStatus === 'empty',
    locationCount: totalLocationsCount,
    invitationCount: pendingInvitationCount,
    areInvitationsLoaded,
  };
  const { section: mainSection, isMistaken } = resolveSection(tab, situation);
  const setMainSection = (section: LocationsSection) => {
    // A section that isn't allowed would be taken out of the URL again by the effect below.
    if (!isSectionAllowed(section, situation)) return;
    // 'locations' is left out of the URL only where it is shown without a tab anyway. With one
    // invitation and 0 locations, no tab means the invitations, so `tab=locations` has to be
    // written out.
    const isDefault = section === 'locations' && !opensOnInvitations(situation);
    changeQuery({ tab: isDefault ? null : section });
  };
  // The query is looked at again when the change is applied: if it holds another tab than the one
  // judged in this render, it stays as it is.
  useEffect(() => {
    if (isMistaken)
      changeQuery(query => (query.get('tab') === tab ? withValues(query, { tab: null }) : query));
  }, [isMistaken, tab, changeQuery]);

  useLocationFiltersInUrl();
  useZonesReload();
  // `void` makes the effect return undefined, since React would take any other result for a
  // cleanup function.
  useEffect(() => void dispatch(fetchLocationPaymentStatus()), [dispatch]);
  useEffect(() => {
    if (isBrandAdmin) void dispatch(fetchPendingLocationInvitations());
  }, [dispatch, isBrandAdmin]);

  return {
    sectionContainerRef: useRef<HTMLElement>(null),
    ...useViewMode(totalLocationsCount),
    mainSection,
    setMainSection,
    showNetworkTab: isBrandAdmin,
    showDiagramTab: isBrandAdmin,
    diagramAvailable: isDiagramAvailable(situation),
    pendingInvitationCount,
    totalLocationsCount,
    totalZonesCount,
  };
}

/** The view that the user has selected. The default depends on the number of locations. */
function useViewMode(locationCount: number) {
  const [chosen, setChosen] = useState(() => readStoredChoice(VIEW_KEY, VIEW_MODES));
  // 1 to 3 locations give the list; 0 and from 4 on give the grid.
  const fitting: LocationsViewMode = locationCount > 0 && locationCount <= MAX_IN_LIST ? 'list' : 'grid';
  const handleViewModeChange = useCallback((mode: LocationsViewMode) => {
    setChosen(mode);
    writeStoredChoice(VIEW_KEY, mode);
  }, []);
  // The default isn't stored, so it keeps following the number of locations until the user selects
  // a view.
  return { viewMode: chosen ?? fitting, handleViewModeChange };
}

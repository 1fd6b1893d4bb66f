/*
 * Shows the body of a station page: buttons and details at the side, then either the tracks or an
 * empty state. Whether there are tracks is derived from the store, and this one answer also
 * controls the styling and the refresh button. Refreshing runs as a thunk that reads its outcome
 * from the store, while the empty state leads owners to the edit page.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { requirePermission } from '../../../core/auth/permissions';
import { hasUnrestrictedAccess } from '../../../core/config';
import { pathTo, ROUTES } from '../../../core/pages/routes';
import { useIsOffline } from '../../../core/service/network';
import { refreshTracks } from '../../../core/stations/stationOperations';
import { stationActions } from '../../../core/stations/stationSlice';
import type { Station } from '../../../core/stations/stationTypes';
import { hasFailed } from '../../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import type { AppThunk } from '../../../core/store/storeTypes';
import { showGeneralError } from '../../../core/toasts';
import { BaseButton, WhiteButton } from '../../../kit/buttons/BaseButton';
import { MusicIcon } from '../../../kit/icons/mediaIcons';
import { EmptyState } from '../../../kit/pageParts/EmptyState';
import type { PageProps } from '../../../kit/pageParts/pageProps';
import { useIsOwnStation } from './ownStation';
import { StationButtonRow } from './StationButtonRow';
import { StationInfoGrid } from './StationInfoGrid';
import { StationTracks } from './StationTracks';
import './StationContent.css';

/**
 * `container` from `PageProps` is passed to the track list as its scroll container.
 */
type StationContentProps = PageProps & {
  station: Station;
  color: string;
  premade: boolean;
};

export function StationContent({ station, color, premade, container }: StationContentProps) {
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  // Decides between the tracks and the empty state. A count of 12 is enough before any track is
  // loaded, and loaded tracks are enough without a count.
  const hasTracks = useAppSelector(({ station: { availableTrackCount: count, tracks, loads } }) => {
    // If neither the tracks nor their number could be loaded, the station may still have tracks.
    const isUnknown = count === null && loads.tracks?.result === 'failed';
    // A count of 0 without tracks gives false; a count of null gives true if loading the tracks
    // failed, so a failure isn't presented as an empty station.
    return (count ?? 0) > 0 || tracks.length > 0 || isUnknown;
  });
  // Offline, the page starts in the list view. With the connection state as a dependency, going
  // offline later would override the user's choice.
  useEffect(() => {
    if (isOffline) dispatch(stationActions.setView({ view: 'LIST' }));
    // oxlint-disable-next-line react/exhaustive-deps -- only initially: then the user may choose another view
  }, []);
  // With unrestricted access, the buttons appear even for a station without tracks.
  return (
    <div className={`station-content ${hasTracks ? '' : 'is-empty'}`} style={{ color }}>
      <div className="station-side">
        {(hasTracks || hasUnrestrictedAccess()) && <StationButtonRow station={station} premade={premade} />}
        <StationInfoGrid station={station} />
      </div>
      {hasTracks ? (
        <StationTracks stationId={station.id} scrollContainer={container} />
      ) : (
        <StationEmptyState stationId={station.id} />
      )}
      {hasTracks && !isOffline && <RefreshButton stationId={station.id} />}
    </div>
  );
}

function RefreshButton({ stationId }: { stationId: string }) {
  const { t } = useTranslation('search');
  const dispatch = useAppDispatch();
  // Comes from the store, so the button also shows loads that it didn't start itself.
  const isLoading = useAppSelector(state => state.station.loadingTracks);
  return (
    <BaseButton
      size="small"
      className="station-refresh"
      title={t('Refresh')}
      loading={isLoading}
      onClick={() => void dispatch(showOtherTracks(stationId))}
    />
  );
}

const showOtherTracks =
  (stationId: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Has to finish first, since the next line reads the result of this load from the store.
    await dispatch(refreshTracks(stationId));
    // `getState()` is called anew after the wait; a state read earlier would miss the failure.
    if (hasFailed(getState().station.loads, 'tracks')) showGeneralError();
  };

/**
 * Offers the edit button only to the owner, and only while online; others see just the text.
 */
function StationEmptyState({ stationId }: { stationId: string }) {
  const { t } = useTranslation('station');
  const navigate = useNavigate();
  const isOffline = useIsOffline();
  const isOwn = useIsOwnStation(stationId);
  // The navigation is passed as a callback, so it is up to `requirePermission` whether it runs.
  const edit = () =>
    requirePermission('station:edit', () => void navigate(pathTo(ROUTES.EDIT_STATION, stationId)));
  return (
    <EmptyState
      icon={<MusicIcon size={48} />}
      title={t('No songs available')}
      text={t(
        'No songs match your current station settings. Please consider adjusting your genres, moods, or styles to find music.',
      )}
      action={isOwn && !isOffline && <WhiteButton size="small" title={t('Edit Station')} onClick={edit} />}
    />
  );
}

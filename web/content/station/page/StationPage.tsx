/*
 * Loads the station named in the URL and chooses between the skeleton, an error, the 404 page and
 * the loaded page. `useOpenStation` finds the id to load, sends the requests and reduces their
 * state to one status, and `LoadedStation` then shares the station and its colour between header
 * and content. The station lives in a store slice that is cleared when the id changes or the page
 * closes, so data is used only if its id matches.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams } from 'react-router';
import { fetchMoods } from '../../../core/browse/browseOperations';
import { DEFAULT_COVER_IMAGE } from '../../../core/config';
import { findHeldItem } from '../../../core/library/libraryRules';
import { isGone } from '../../../core/pages/leaveIfGone';
import { useDocumentTitle } from '../../../core/pages/useDocumentTitle';
import { useIsOffline } from '../../../core/service/network';
import { fetchAvailableTracksCount, fetchStation } from '../../../core/stations/stationOperations';
import { stationActions } from '../../../core/stations/stationSlice';
import type { Station } from '../../../core/stations/stationTypes';
import { hasFailed, listStatus } from '../../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { Page404 } from '../../../kit/pageParts/Page404';
import type { PageProps } from '../../../kit/pageParts/pageProps';
import { ItemLoadError } from '../../../kit/pageParts/ItemLoadError';
import { useStoredCopy } from '../../mediaPage/useStoredCopy';
import { NO_STATION_COLOR, useStationColor } from './stationColor';
import { StationContent } from './StationContent';
import { StationHeader } from './StationHeader';
import { StationPageSkeleton } from './StationPageSkeleton';

type StationPageProps = PageProps & {
  /** The id in the URL is that of a pre-made station. */
  premade?: boolean;
};

export const PremadeStationPage = ({ container }: StationPageProps) => (
  <StationPage container={container} premade />
);

/**
 * The final `!station` check matters: before the first request starts, the status is already
 * "loaded" although no station is there. The key makes React build the page anew for another
 * station, so no local state carries over.
 */
export function StationPage({ container, premade = false }: StationPageProps) {
  const { t } = useTranslation('playlist');
  const { stationId = '' } = useParams();
  const { station, isPremade, status, retry } = useOpenStation(stationId, premade);
  useDocumentTitle(station?.name, t('Station'));
  if (status === 'gone') return <Page404 />;
  if (status === 'failed') return <ItemLoadError onRetry={retry} />;
  if (status === 'loading' || !station) return <StationPageSkeleton color={NO_STATION_COLOR} />;
  return <LoadedStation key={station.id} station={station} premade={isPremade} container={container} />;
}

/**
 * The section ref lets the header know the element it belongs to. The colour is read here once, so
 * that header and content can't differ.
 */
function LoadedStation({ station, premade, container }: PageProps & { station: Station; premade: boolean }) {
  const section = useRef<HTMLElement>(null);
  const color = useStationColor(station.coverImage || DEFAULT_COVER_IMAGE);
  return (
    <section ref={section}>
      <StationHeader
        station={station}
        premade={premade}
        color={color}
        container={container}
        sectionContainer={section}
      />
      <StationContent station={station} premade={premade} color={color} container={container} />
    </section>
  );
}

/** Loads the station of the URL. For a pre-made station, the user's copy is shown if there is one. */
function useOpenStation(addressId: string, premade: boolean) {
  // A pre-made address "pre" whose copy in the library has the id "copy" loads "copy".
  const dispatch = useAppDispatch();
  const isOnline = !useIsOffline();
  const copyId = useAppSelector(({ yourLibrary }) =>
    premade ? findHeldItem(yourLibrary.myStations, addressId)?.id : undefined,
  );
  // A pre-made station waits for the library list, since until then it is unknown whether a copy
  // should be loaded instead.
  const isReady = useAppSelector(
    ({ yourLibrary }) => !premade || listStatus(yourLibrary, 'myStations') !== 'waiting',
  );
  const id = copyId ?? addressId;
  // Holds the id rather than a flag, so a 404 for one station doesn't mark the next one as gone.
  const [goneId, setGoneId] = useState<string>();

  const { isOutdated, beginLoad } = useStoredCopy();
  // A dispatched thunk's promise also resolves on failure, so the outcome is matched, not caught.
  // `endLoad` is called only if the station arrived.
  const load = () => {
    const endLoad = beginLoad();
    void dispatch(fetchMoods());
    void dispatch(fetchStation(id)).then(outcome => {
      if (fetchStation.fulfilled.match(outcome)) endLoad();
      else setGoneId(isGone(outcome.error) ? id : undefined);
    });
    void dispatch(fetchAvailableTracksCount(id));
  };
  // The cleanup also runs before a load for a new id, so that the old station's data is cleared
  // first.
  useEffect(() => {
    if (!isReady) return undefined;
    load();
    return () => void dispatch(stationActions.clearData());
    // oxlint-disable-next-line react/exhaustive-deps -- `load` only depends on `id`
  }, [isReady, id]);
  // Loads again without clearing, so the station on screen stays in the store meanwhile.
  useEffect(() => {
    if (isOutdated) load();
    // oxlint-disable-next-line react/exhaustive-deps -- only when the network is back
  }, [isOutdated]);

  const station = useAppSelector(state => (state.station.station?.id === id ? state.station.station : null));
  const isLoading = useAppSelector(state => state.station.loading);
  // True only during the first request for the number of tracks. If the download button retries it, the page stays
  // visible.
  const isCountAwaited = useAppSelector(
    ({ station: { loadingTrackCount, loads } }) => isOnline && loadingTrackCount && !loads.trackCount?.result,
  );
  const isFailed = useAppSelector(state => hasFailed(state.station.loads, 'station'));
  // An error counts only without a station: if a reload fails, the one already held stays visible.
  let status: 'loading' | 'loaded' | 'failed' | 'gone' = 'loaded';
  if (isLoading || isCountAwaited) status = 'loading';
  else if (!station && isFailed) status = goneId === id ? 'gone' : 'failed';
  return { station, isPremade: premade && !copyId, status, retry: load };
}

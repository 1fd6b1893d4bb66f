import { useEffect, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useParams } from 'react-router';
import { useBusinessTypes } from '../../../browse/businessTypes';
import { useGenres } from '../../../browse/genres';
import { fetchMoodsTypes } from '../../../core/enums/enumsOperations';
import { fetchMyStations } from '../../../core/library/libraryOperations';
import { isGone } from '../../../core/pages/leaveIfGone';
import { pathTo, ROUTES } from '../../../core/pages/routes';
import { useLoad } from '../../../core/requests/useLoad';
import { stationsApi } from '../../../core/stations/stationsApi';
import { listStatus } from '../../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { Page404 } from '../../../kit/pageParts/Page404';
import { PageHeader } from '../../../kit/pageParts/PageHeader';
import type { PageProps } from '../../../kit/pageParts/pageProps';
import { ItemLoadError } from '../../../kit/pageParts/ItemLoadError';
import { offerMoods } from '../moodRules';
import { useIsOwnStation } from '../page/ownStation';
import { EditStationContent } from './EditStationContent';
import { EditStationSkeleton } from './EditStationSkeleton';
import { sortGenresByBusinessType } from './stationForm';

/** `container` scrolls the page. */
export function EditStationPage({ container }: PageProps) {
  const { t } = useTranslation('station');
  const { stationId = '' } = useParams();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const page = useRef<HTMLDivElement>(null);
  const isOwn = useIsOwnStation(stationId);
  // The library's record may be weeks old, and saving would bring that back.
  const load = useLoad(isOwn ? stationId : null, id =>
    stationsApi.fetchStation(id).catch((error: unknown) => {
      // Nor does the library know of what another computer has deleted.
      if (isGone(error)) void dispatch(fetchMyStations());
      throw error;
    }),
  );
  const libraryStatus = useAppSelector(({ yourLibrary }) => listStatus(yourLibrary, 'myStations'));
  const storedMoods = useAppSelector(({ enums }) => enums.moods);
  const moods = useMemo(() => offerMoods(storedMoods), [storedMoods]);
  const genres = useSuitedGenres();
  // Later tries happen within the form.
  const areGenresAwaited = useAppSelector(
    ({ enums }) => enums.genres.length === 0 && !enums.loads.genres?.result,
  );

  useEffect(() => {
    void dispatch(fetchMoodsTypes());
  }, [dispatch]);

  if (isOwn ? load.status === 'failed' : libraryStatus === 'failed') {
    const retry = () => {
      void dispatch(fetchMyStations());
      load.retry();
    };
    return <ItemLoadError isGone={load.status === 'failed' && load.isGone} onRetry={retry} />;
  }
  if (!isOwn && libraryStatus !== 'waiting') return <Page404 />;
  return (
    <div ref={page}>
      <PageHeader
        title={t('Edit Station')}
        container={container}
        sectionContainer={page}
        onBack={() => void navigate(pathTo(ROUTES.STATION, stationId))}
      />
      {load.status === 'answered' && !areGenresAwaited ? (
        <EditStationContent key={stationId} station={load.answer} genres={genres} moods={moods} />
      ) : (
        <EditStationSkeleton />
      )}
    </div>
  );
}

function useSuitedGenres() {
  const { genres } = useGenres();
  const { businessTypes } = useBusinessTypes();
  const businessType = useAppSelector(({ auth }) => auth.user?.business_type);
  return useMemo(
    () => sortGenresByBusinessType(genres, businessTypes, businessType),
    [genres, businessTypes, businessType],
  );
}

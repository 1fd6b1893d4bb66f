import { useEffect, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useParams } from 'react-router';
import { useBusinessTypes } from '../../../browse/businessTypes';
import { useGenres } from '../../../browse/genres';
import { fetchMoodsTypes } from '../../../core/enums/enumsOperations';
import { listStatus } from '../../../core/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/hooks';
import { fetchMyStations } from '../../../core/library/libraryOperations';
import { pathTo, ROUTES } from '../../../core/routes';
import { Page404 } from '../../../kit/base/pageParts/Page404';
import { PageHeader } from '../../../kit/base/pageParts/PageHeader';
import type { PageProps } from '../../../kit/base/pageParts/pageProps';
import { ItemLoadError } from '../../mediaPage/ItemLoadError';
import { offerMoods } from '../moodRules';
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
  const station = useAppSelector(({ yourLibrary }) =>
    yourLibrary.myStations.find(({ id }) => id === stationId),
  );
  const libraryStatus = useAppSelector(({ yourLibrary }) => listStatus(yourLibrary, 'myStations'));
  const storedMoods = useAppSelector(({ enums }) => enums.moods);
  const moods = useMemo(() => offerMoods(storedMoods), [storedMoods]);
  const { genres, loading } = useSuitedGenres();

  useEffect(() => {
    void dispatch(fetchMoodsTypes());
  }, [dispatch]);

  if (!station && libraryStatus === 'failed') {
    return <ItemLoadError onRetry={() => void dispatch(fetchMyStations())} />;
  }
  if (!station && libraryStatus !== 'waiting') return <Page404 />;
  return (
    <div ref={page}>
      <PageHeader
        title={t('Edit Station')}
        container={container}
        sectionContainer={page}
        onBack={() => void navigate(pathTo(ROUTES.STATION, stationId))}
      />
      {station && !(loading && genres.length === 0) ? (
        <EditStationContent key={station.id} station={station} genres={genres} moods={moods} />
      ) : (
        <EditStationSkeleton />
      )}
    </div>
  );
}

function useSuitedGenres() {
  const { genres, loading } = useGenres();
  const { businessTypes } = useBusinessTypes();
  const businessType = useAppSelector(({ auth }) => auth.user?.business_type);
  return {
    genres: useMemo(
      () => sortGenresByBusinessType(genres, businessTypes, businessType),
      [genres, businessTypes, businessType],
    ),
    loading,
  };
}

/*
 * Loads what the station form needs and shows a skeleton until it can open. The form waits for the
 * station and for the first answer about genres, but not for moods, which it can fill in later. If
 * the station fails to load, an error with a retry takes the place of the whole page.
 */
import { useEffect, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useParams } from 'react-router';
import { useBusinessTypes } from '../../../browse/businessTypes';
import { useGenres } from '../../../browse/genres';
import { fetchMoodsTypes } from '../../../core/enums/enumsOperations';
import { pathTo, ROUTES } from '../../../core/pages/routes';
import { useLoad } from '../../../core/requests/useLoad';
import { stationsApi } from '../../../core/stations/stationsApi';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { PageHeader } from '../../../kit/pageParts/PageHeader';
import type { PageProps } from '../../../kit/pageParts/pageProps';
import { ItemLoadError } from '../../../kit/pageParts/ItemLoadError';
import { offerMoods } from '../moodRules';
import { EditStationContent } from './EditStationContent';
import { EditStationSkeleton } from './EditStationSkeleton';
import { sortGenresByBusinessType } from './stationForm';

export function EditStationPage({ container }: PageProps) {
  const { t } = useTranslation('station');
  const { stationId = '' } = useParams();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const page = useRef<HTMLDivElement>(null);
  // Requested from the service, because the library may lack a new station or recent changes by other users.
  const load = useLoad(stationId, stationsApi.fetchStation);
  const storedMoods = useAppSelector(({ enums }) => enums.moods);
  // The form has an effect that depends on `moods` and puts the saved ones into an untouched
  // field. A new array on each render would run it again and could overwrite suggested moods.
  const moods = useMemo(() => offerMoods(storedMoods), [storedMoods]);
  const genres = useSuitedGenres();
  // Until the first request for genres has ended, the page shows a skeleton. The form itself handles retries.
  const areGenresAwaited = useAppSelector(
    ({ enums }) => enums.genres.length === 0 && !enums.loads.genres?.result,
  );

  useEffect(() => {
    void dispatch(fetchMoodsTypes());
  }, [dispatch]);

  if (load.status === 'failed') return <ItemLoadError isGone={load.isGone} onRetry={load.retry} />;
  // The `key` gives each station a form of its own. Without it, a change of `stationId` could
  // leave the typed values, genres and cover of the previous station in place.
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

/**
 * Orders the genres for the user's type of business. The result is memoized, so it's sorted again
 * only when the genres, the business types or the user's type change. Without a user the type is
 * undefined.
 */
function useSuitedGenres() {
  const { genres } = useGenres();
  const { businessTypes } = useBusinessTypes();
  const businessType = useAppSelector(({ auth }) => auth.user?.business_type);
  return useMemo(
    () => sortGenresByBusinessType(genres, businessTypes, businessType),
    [genres, businessTypes, businessType],
  );
}

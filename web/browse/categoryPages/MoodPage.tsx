/*
 * Finds the mood from the address and shows its category page, with tracks chosen by the tempo
 * range of the mood. The list of moods is fetched first if the store has none, and nothing is
 * drawn until it arrives or fails.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { Navigate, useParams } from 'react-router';
import { fetchMoods } from '../../core/browse/browseOperations';
import { comparable } from '../../core/comparable';
import { fetchTracksByBpm, tempoPage } from '../../core/genre/genreOperations';
import { ROUTES } from '../../core/pages/routes';
import { listStatus } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { LoadError } from '../../kit/pageParts/EmptyState';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { SeasonalPlaylists } from '../SeasonalPlaylists';
import { BusinessTypeFilter } from './BusinessTypeFilter';
import { BusinessTypeSections } from './BusinessTypeSections';
import { CategoryPage } from './CategoryPage';

export function MoodPage({ container }: PageProps) {
  const { t } = useTranslation('moods');
  const { moodId = '' } = useParams();
  const moods = useAppSelector(({ browse }) => browse.moods);
  // Both sides are normalised, so `/mood/lounge` finds "Lounge".
  const mood = moods.find(({ name }) => comparable(name) === comparable(moodId));
  const hasFailed = useAppSelector(({ browse }) => listStatus(browse, 'moods') === 'failed');
  const dispatch = useAppDispatch();
  useEffect(() => {
    if (moods.length === 0) void dispatch(fetchMoods());
  }, [moods.length, dispatch]);

  if (hasFailed) return <LoadError onRetry={() => void dispatch(fetchMoods({ force: true }))} />;
  // An empty list means that it is still loading, so there is no redirect yet.
  if (!mood) return moods.length > 0 && <Navigate replace to={ROUTES.NOT_FOUND} />;
  const { name, images, bpmRange } = mood;
  // A missing bound counts as 0.
  const [min = 0, max = 0] = bpmRange;
  const load = () => dispatch(fetchTracksByBpm([min, max]));
  // Two moods may share a tempo range and therefore a `page`. The `key` remounts the page, so the
  // second one still loads its own content.
  return (
    <CategoryPage
      key={name}
      container={container}
      name={t(name)}
      subtitle={t(`${name.toLowerCase()}Info`, { defaultValue: '' })}
      image={images?.default}
      page={tempoPage([min, max])}
      onLoad={load}
      onRefresh={load}
    >
      <BusinessTypeFilter />
      <BusinessTypeSections type="mood" name={t(name)} />
      <SeasonalPlaylists moodId={name} horizontalScroll={false} />
    </CategoryPage>
  );
}

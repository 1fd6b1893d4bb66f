/*
 * Looks up the genre from the address and fills `CategoryPage` with its name, image and rows. The
 * genre id also gives the page key and the two operations that load and refresh the tracks. Rows
 * and filter get their data from the store, which `onLoad` fills.
 */
import { useTranslation } from 'react-i18next';
import { Navigate, useParams } from 'react-router';
import { fetchGenreTracks, genrePage, refreshGenreTracks } from '../../core/genre/genreOperations';
import { ROUTES } from '../../core/pages/routes';
import { useDocumentTitle } from '../../core/pages/useDocumentTitle';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { useGenres } from '../genres';
import { ListLoadError } from '../ListLoadError';
import { SeasonalPlaylists } from '../SeasonalPlaylists';
import { SeasonalStations } from '../SeasonalStations';
import { BusinessTypeFilter } from './BusinessTypeFilter';
import { BusinessTypeSections } from './BusinessTypeSections';
import { CategoryPage } from './CategoryPage';

export function GenrePage({ container }: PageProps) {
  const { t } = useTranslation('genres');
  const { genreId = '' } = useParams();
  // The match is exact, so `Pop` doesn't find `pop`. Genres that the user has no permission for
  // aren't found either.
  const genre = useGenres().genres.find(({ id }) => id === genreId);
  // Not `useGenres()`: its list is also empty for users without permission for any genre.
  const areGenresKnown = useAppSelector(({ auth, enums }) => auth.user !== null && enums.genres.length > 0);
  const dispatch = useAppDispatch();
  useDocumentTitle(genre?.label, '');

  // A missing genre is only "not found" once the user and the list are known. Before that, the
  // list itself may have failed.
  if (!genre) {
    return areGenresKnown ? <Navigate replace to={ROUTES.NOT_FOUND} /> : <ListLoadError list="genres" />;
  }
  // `onLoad` returns the dispatched request, because `CategoryPage` aborts it on closing.
  return (
    <CategoryPage
      container={container}
      name={genre.label}
      subtitle={t(genre.subLabel, { defaultValue: '' })}
      image={genre.img}
      page={genrePage(genreId)}
      onLoad={() => dispatch(fetchGenreTracks(genreId))}
      onRefresh={() => void dispatch(refreshGenreTracks(genreId))}
    >
      <BusinessTypeFilter genreId={genreId} />
      <BusinessTypeSections type="genre" name={genre.label} />
      <SeasonalStations genreId={genreId} horizontalScroll={false} />
      <SeasonalPlaylists genreId={genreId} horizontalScroll={false} />
    </CategoryPage>
  );
}

/*
 * Gives components the genres that the signed-in user may use, translated and sorted, and requests
 * the list when they mount. The request only fills the store; the hook reads the genres from
 * there, drops those that the user has no right to, and adds the labels. Sorting comes last
 * because it compares these labels, so the order depends on the language.
 */
import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../core/auth/authSelectors';
import { fetchGenresTypes } from '../core/enums/enumsOperations';
import type { Genre } from '../core/enums/enumTypes';
import { isGenreAllowed } from '../core/enums/genreRights';
import { listStatus } from '../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';

/** `label` is the translated name. */
export type AllowedGenre = Genre & { label: string; isWorkout: boolean };

/**
 * Compared with the genre ids, which don't change with the language as the labels do.
 */
const WORKOUT_GENRE_IDS = ['fitness', 'workout-hip-hop', 'workout-pop', 'workout-rock'];

/** Sorts by name, but keeps the workout genres together, at the place of the first one. */
function sortGenres(genres: readonly AllowedGenre[]): AllowedGenre[] {
  const byLabel = genres.toSorted((a, b) => a.label.localeCompare(b.label));
  const workout = byLabel.filter(({ isWorkout }) => isWorkout);
  const others = byLabel.filter(({ isWorkout }) => !isWorkout);
  const [first] = workout;
  // For Blues, Fitness, Jazz and Workout Rock, `others` is Blues, Jazz and `first` is Fitness.
  // Jazz is the first label after it, so both workout genres go to place 1, before Jazz. If no
  // label comes later, -1 leads to the end.
  const place = first ? others.findIndex(({ label }) => label.localeCompare(first.label) > 0) : -1;
  return others.toSpliced(place < 0 ? others.length : place, 0, ...workout);
}

/** The genres that the user may use, in the order in which they are shown. */
export function useGenres(): { genres: AllowedGenre[]; loading: boolean } {
  const { t } = useTranslation('genres');
  const dispatch = useAppDispatch();
  const user = useAppSelector(selectUser);
  const stored = useAppSelector(({ enums }) => enums.genres);
  const loading = useAppSelector(({ enums }) => listStatus(enums, 'genres') === 'waiting');

  useEffect(() => {
    void dispatch(fetchGenresTypes()).then(outcome => {
      // The promise of the thunk resolves even after a failure, so the outcome has to be checked.
      // A request that the thunk's own condition skipped is also "rejected", but is no error.
      if (fetchGenresTypes.rejected.match(outcome) && !outcome.meta.condition) {
        console.error('Failed to fetch genres from API:', outcome.error);
      }
    });
  }, [dispatch]);

  const genres = useMemo(() => {
    if (!user) return [];
    const allowed = stored.filter(({ id }) => isGenreAllowed(user, id));
    return sortGenres(
      allowed.map(genre => ({
        ...genre,
        label: t(genre.id),
        isWorkout: WORKOUT_GENRE_IDS.includes(genre.id),
      })),
    );
  }, [user, stored, t]);
  return { genres, loading };
}

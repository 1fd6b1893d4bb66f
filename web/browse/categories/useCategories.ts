/*
 * Reads categories, load status and the user's preferences from the store and turns them into
 * cards for the category rows. The rules for splitting and for building cards are in
 * `categoryRules`; these hooks memoize their results, so cards keep their identity until the data
 * or the language changes.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { findBusinessType } from '../../core/enums/enumRules';
import { listStatus } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import { useBusinessTypes } from '../businessTypes';
import { useGenres } from '../genres';
import {
  filterMoodsByBpmRange,
  splitGenresForUser,
  toBusinessTypeCard,
  toGenreCard,
  toMoodCard,
} from './categoryRules';

// These hooks split genres, moods and business types into those that are suggested to the user, and all others.

export function useGenreSplit() {
  const { genres } = useGenres();
  const status = useAppSelector(({ enums }) => listStatus(enums, 'genres'));
  const liked = useAppSelector(({ auth }) => auth.user?.genres);
  // Users without liked genres get the most popular ones instead, so `suggested` is only empty if
  // there are no genres.
  const split = useMemo(() => splitGenresForUser(genres, liked), [genres, liked]);
  const cards = useMemo(
    () => ({ suggested: split.suggested.map(toGenreCard), discover: split.discover.map(toGenreCard) }),
    [split],
  );
  return { ...split, cards, status };
}

export function useMoodSplit() {
  const { t } = useTranslation('moods');
  const moods = useAppSelector(({ browse }) => browse.moods);
  const status = useAppSelector(({ browse }) => listStatus(browse, 'moods'));
  const range = useAppSelector(({ auth }) => auth.user?.bpmRange);
  // Without a preferred range no mood overlaps, so nothing is suggested and all moods end up in
  // `discover`.
  const suggested = useMemo(() => filterMoodsByBpmRange(moods, range), [moods, range]);
  // `includes` compares objects by identity. That works because `suggested` is filtered from the
  // same `moods` array. `t` is a dependency because the cards contain translated names.
  const cards = useMemo(() => {
    const toCard = (mood: (typeof moods)[number]) => toMoodCard(mood, t);
    return {
      all: moods.map(toCard),
      suggested: suggested.map(toCard),
      discover: moods.filter(mood => !suggested.includes(mood)).map(toCard),
    };
  }, [moods, suggested, t]);
  return { suggested, cards, status };
}

export function useBusinessTypeSplit() {
  const { t } = useTranslation('businessType');
  const { businessTypes } = useBusinessTypes();
  const status = useAppSelector(({ enums }) => listStatus(enums, 'businessTypes'));
  // `own` must be the very object from `businessTypes`: the filter below compares by identity, and
  // a copy would appear in both lists.
  const own = useAppSelector(({ auth }) => findBusinessType(businessTypes, auth.user?.business_type));
  const cards = useMemo(
    () => ({
      suggested: own ? [toBusinessTypeCard(own, t)] : [],
      discover: businessTypes.filter(type => type !== own).map(type => toBusinessTypeCard(type, t)),
    }),
    [businessTypes, own, t],
  );
  return { own, cards, status };
}

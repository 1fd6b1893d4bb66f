/*
 * Gathers the genres, moods, business types and schedules known to the page, and searches them
 * without a request. The first three are brought into one shape, with a translated name and
 * aliases for other spellings; schedules keep their fields and gain aliases. useSearchCatalog
 * ranks each list for a text, and useSearchTopResult weighs these matches against the top result
 * in the store. Each step is memoized on the one before, so unchanged lists aren't ranked again.
 */
import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { MOOD_IMAGE_URL_PREFIX } from '../core/config';
import { fetchMoodsTypes } from '../core/enums/enumsOperations';
import { selectMySchedules } from '../core/library/librarySelectors';
import { listStatus } from '../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { useBusinessTypes } from './businessTypes';
import {
  chooseTopResult,
  isSmartMood,
  rankCatalogMatches,
  type CatalogCategory,
  type CatalogSchedule,
} from './catalogue';
import { useGenres } from './genres';

/** The genres, moods, business types and schedules that the page can search without the service. */
export function useWholeCatalog() {
  const { t } = useTranslation(['genres', 'moods', 'businessType']);
  const allowedGenres = useGenres();
  const knownBusinessTypes = useBusinessTypes();
  const knownMoods = useAppSelector(({ enums }) => enums.moods);
  const areMoodsLoading = useAppSelector(({ enums }) => listStatus(enums, 'moods') === 'waiting');
  const mySchedules = useAppSelector(selectMySchedules);
  const dispatch = useAppDispatch();

  // Only the moods are requested here; genres and business types come from hooks of their own, and
  // the schedules are read from the store.
  useEffect(() => {
    void dispatch(fetchMoodsTypes());
  }, [dispatch]);

  // Ids may have hyphens where people type blanks: "hip-hop" also gets the alias "hip hop".
  const genres = useMemo(
    () =>
      allowedGenres.genres.map(({ id, label, img }): CatalogCategory => ({
        type: 'GENRE',
        id,
        name: label,
        coverImage: img,
        aliases: [id, id.replaceAll('-', ' ')],
      })),
    [allowedGenres.genres],
  );
  // Smart moods are left out. The untranslated name is an alias, so a mood can also be found by it
  // when the page uses another language.
  const moods = useMemo(
    () =>
      knownMoods
        .filter(({ name }) => !isSmartMood(name))
        .map(({ name }): CatalogCategory => {
          // The lower-case name is both the id and the file name of the picture: "Happy" gives
          // "happy" and "happy.jpg".
          const id = name.toLowerCase();
          return {
            type: 'MOOD',
            id,
            name: t(name, { ns: 'moods' }),
            coverImage: `${MOOD_IMAGE_URL_PREFIX}${id}.jpg`,
            aliases: [name, id],
          };
        }),
    [knownMoods, t],
  );
  // The name serves as the id and as the key of the translation. A type may have had an old name,
  // which still finds it.
  const businessTypes = useMemo(
    () =>
      knownBusinessTypes.businessTypes.map(({ name, oldName, image }): CatalogCategory => ({
        type: 'BUSINESS_TYPE',
        id: name,
        name: t(name, { ns: 'businessType' }),
        coverImage: image,
        aliases: [name, oldName ?? ''],
      })),
    [knownBusinessTypes.businessTypes, t],
  );
  const schedules = useMemo(
    () =>
      mySchedules.map((schedule): CatalogSchedule => ({
        ...schedule,
        aliases: [schedule.name, schedule.description],
      })),
    [mySchedules],
  );
  // The schedules have no part in this. The lists can be used while it is true, but may be
  // incomplete.
  const loading = allowedGenres.loading || knownBusinessTypes.loading || areMoodsLoading;
  // Keeps the same object as long as no part changes; a new one in each render would make
  // useSearchCatalog rank everything again.
  return useMemo(
    () => ({ genres, moods, businessTypes, schedules, loading }),
    [genres, moods, businessTypes, schedules, loading],
  );
}

export type SearchCatalog = ReturnType<typeof useWholeCatalog> & { hasMatches: boolean };

/** The genres, moods, business types and schedules that match the text, the best matches first. */
export function useSearchCatalog(text: string): SearchCatalog {
  const whole = useWholeCatalog();
  return useMemo(() => {
    const genres = rankCatalogMatches(whole.genres, text);
    const moods = rankCatalogMatches(whole.moods, text);
    const businessTypes = rankCatalogMatches(whole.businessTypes, text);
    const schedules = rankCatalogMatches(whole.schedules, text);
    // While `loading` is true, false here may just mean that a list hasn't arrived yet.
    const hasMatches = [genres, moods, businessTypes, schedules].some(({ length }) => length > 0);
    return { genres, moods, businessTypes, schedules, hasMatches, loading: whole.loading };
  }, [whole, text]);
}

/** The best result of all kinds, and the matches of `useSearchCatalog`. */
export function useSearchTopResult(text: string) {
  const served = useAppSelector(({ search }) => search.top);
  const catalog = useSearchCatalog(text);
  const top = useMemo(() => {
    const { genres, moods, businessTypes, schedules } = catalog;
    // The lists are joined kind by kind, so the best match of all isn't necessarily the first
    // candidate.
    return chooseTopResult(served, [...genres, ...moods, ...businessTypes, ...schedules], text);
  }, [served, catalog, text]);
  return { top, catalog };
}

/*
 * Finds pre-made items for the user's business type, genres and moods, and arranges them in rows
 * without repeats. The sources are derived from the category hooks, and once those have settled,
 * an effect sends one request per source. Answers are collected in local state, and the rows are
 * rebuilt from them in the order of the sources. Until the sources are settled, loading rows hold
 * the places.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { logError } from '../../core/log';
import type { PremadeFilter } from '../../core/search/searchTypes';
import { stationsApi } from '../../core/stations/stationsApi';
import { useAppSelector } from '../../core/store/hooks';
import { interleave } from '../categories/categoryRules';
import { useBusinessTypeSplit, useGenreSplit, useMoodSplit } from '../categories/useCategories';
import {
  mergePremadeLists,
  PREMADES_PER_ROW,
  searchPremades,
  type PremadeKind,
  type Premades,
} from '../premades';
import { useLibraryIdsAtOpening } from './useNewPremades';

/** The business type, genre or mood that a row is for. `name` is its translation key. */
export type RecommendationSource = {
  category: 'business' | 'genres' | 'moods';
  id: string;
  name: string;
  filter: PremadeFilter;
};

type PremadeItem = Premades[PremadeKind];

type RecommendedRow = {
  key: string;
  /**
   * Missing on a placeholder whose source isn't known yet.
   */
  source?: RecommendationSource;
  items: readonly PremadeItem[];
  loading: boolean;
};

const toKey = ({ category, id }: RecommendationSource) => `${category}:${id}`;

/** Items for the user's business type come first. */
export async function fetchRecommendedPremades(
  kind: PremadeKind,
  { category, id, filter }: RecommendationSource,
  businessType: string | undefined,
): Promise<PremadeItem[]> {
  if (category === 'business' && kind === 'stations') {
    return stationsApi.fetchPreMadeStations({ businessType: id, limit: PREMADES_PER_ROW, page: 1 });
  }
  const forTaste = searchPremades(kind, filter);
  if (category === 'business' || !businessType) return forTaste;
  // A failure here only costs the items for the business type; the general ones are still shown. A
  // failure of the other search rejects the whole promise.
  const forBusiness = searchPremades(kind, { ...filter, businessType }).catch(() => []);
  return mergePremadeLists<PremadeItem>(...(await Promise.all([forBusiness, forTaste])));
}

/**
 * Each item is only shown in the first row that contains it. So a row has to wait until all rows above it are loaded.
 */
export function buildRecommendationRows(
  sources: readonly RecommendationSource[],
  answerOf: (source: RecommendationSource) => readonly PremadeItem[] | undefined,
  excludedIds: Iterable<string | undefined>,
): RecommendedRow[] {
  // Starts with the ids from the library, so these are treated like items that a row above has
  // already shown.
  const usedIds = new Set(excludedIds);
  let isWaiting = false;
  return sources.flatMap((source): RecommendedRow[] => {
    const key = toKey(source);
    const answer = answerOf(source);
    // Once one source has no answer, this stays true for all that follow. If a lower row were
    // shown early, it could lose cards later to the row above it.
    isWaiting ||= answer === undefined;
    if (isWaiting || !answer) return [{ key, source, items: [], loading: true }];
    const items = answer.filter(({ id }) => !usedIds.has(id));
    // Added after filtering, for the rows below. A row left without items is dropped, but one that
    // is still loading keeps its place.
    for (const { id } of items) usedIds.add(id);
    return items.length > 0 ? [{ key, source, items, loading: false }] : [];
  });
}

const TASTE_ROWS = 4;

function useRecommendationSources() {
  const genres = useGenreSplit();
  const moods = useMoodSplit();
  const business = useBusinessTypeSplit();
  const hasBusinessType = useAppSelector(({ auth }) => Boolean(auth.user?.business_type));
  const sources = useMemo(() => {
    const ofGenres = genres.suggested.map(({ id }): RecommendationSource => {
      return { category: 'genres', id, name: id, filter: { genres: [id] } };
    });
    // A missing end of the range becomes 0. The id is the name in lower case, while `name` stays
    // as it is for the translation.
    const ofMoods = moods.suggested.map(({ name, bpmRange: [min = 0, max = 0] }): RecommendationSource => {
      return { category: 'moods', id: name.toLowerCase(), name, filter: { bpmRange: [min, max] } };
    });
    const name = business.own?.name;
    const ofBusiness: RecommendationSource[] = name
      ? [{ category: 'business', id: name, name, filter: { businessType: name } }]
      : [];
    // The limit applies to genres and moods alone, so there are at most five rows: one for the
    // business type and four for taste.
    return [...ofBusiness, ...interleave(ofGenres, ofMoods).slice(0, TASTE_ROWS)];
  }, [genres.suggested, moods.suggested, business.own]);
  // The business types are waited for only if the user has one. A failed list counts as ready, so
  // it doesn't hold up the other rows.
  const needed = [genres, moods, ...(hasBusinessType ? [business] : [])];
  const isReady = needed.every(({ status }) => status !== 'waiting');
  return { sources, businessType: business.own?.name, isReady };
}

const MAX_ROWS = TASTE_ROWS + 1;

/**
 * The business type is part of the key because it also changes the answers for genres and moods.
 * With "bar", the genre "pop" gets "bar genres:pop"; after a change of type, that answer is no
 * longer found and a new one is requested.
 */
const toAnswerKey = (source: RecommendationSource, businessType: string | undefined) =>
  `${businessType ?? ''} ${toKey(source)}`;

/** Rows of pre-made items for the user's business type, and for genres and moods that the user likes. */
export function useRecommendedPremadeRows(kind: PremadeKind): RecommendedRow[] {
  const { sources, businessType, isReady } = useRecommendationSources();
  const libraryIds = useLibraryIdsAtOpening();
  const [answers, setAnswers] = useState<Record<string, readonly PremadeItem[]>>({});
  // A ref, because marking a request must take effect at once and needs no render. It stops the
  // effect from sending a request twice when the sources are rebuilt.
  const requested = useRef(new Set<string>());

  useEffect(() => {
    if (!isReady) return;
    for (const source of sources) {
      const key = toAnswerKey(source, businessType);
      if (requested.current.has(key)) continue;
      requested.current.add(key);
      // Answers arrive independently, so each is merged into the latest state instead of the one
      // from this render.
      const show = (items: PremadeItem[]) => setAnswers(before => ({ ...before, [key]: items }));
      fetchRecommendedPremades(kind, source, businessType).then(show, (error: unknown) => {
        logError('Failed to load recommendations:', error);
        // The source may be requested again when the effect next runs. Until then, the empty
        // answer removes its row and lets the rows below it appear.
        requested.current.delete(key);
        show([]);
      });
    }
  }, [kind, sources, businessType, isReady]);

  return useMemo(() => {
    if (isReady) {
      return buildRecommendationRows(
        sources,
        source => answers[toAnswerKey(source, businessType)],
        libraryIds,
      );
    }
    const places: (RecommendationSource | undefined)[] = [...sources];
    // Extends the list with holes up to five places. `Array.from` visits holes as undefined, where
    // `map` would skip them: two known sources are followed by `placeholder-2` to `placeholder-4`.
    places.length = MAX_ROWS;
    return Array.from(places, (source, at) => ({
      key: source ? toKey(source) : `placeholder-${at}`,
      source,
      items: [],
      loading: true,
    }));
  }, [isReady, sources, answers, businessType, libraryIds]);
}

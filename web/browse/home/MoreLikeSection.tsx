/*
 * Picks one library item that was copied from a pre-made one and shows up to 12 pre-made items
 * like it. A station with a business type gets its matches from a request by that type. Other
 * items get them from the curated lists in the store, ranked by shared genres. Both ways return
 * the same `Found` shape, so the row renders them alike and passes on the matching `retry`.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchCuratedPlaylists, fetchCuratedStations } from '../../core/browse/browseOperations';
import { selectMyPlaylists, selectMyStations } from '../../core/library/librarySelectors';
import { useLoad } from '../../core/requests/useLoad';
import { stationsApi } from '../../core/stations/stationsApi';
import { listStatus, type ListStatus } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { MediaItemList } from '../../media/MediaItemList';
import type { MediaItem } from '../../media/mediaItem';
import { SectionTitle } from '../../media/SectionTitle';
import { FailedRow } from '../../library/rows/LibraryRow';
import { rankByGenreOverlap, toMoreLikeSeed, type MoreLikeSeed } from './moreLike';
import './MoreLikeSection.css';

const MAX_ITEMS = 12;

/**
 * Pre-made items that are similar to an item of the library. That item is chosen only once, so this component has to be
 * remounted when the user opens another section of the home page.
 */
export function MoreLikeSection() {
  const seed = useSeed();
  return seed && <MoreLikeRow seed={seed} />;
}

/** A random library item that is a copy of a pre-made one. It stays the same as long as the library has such items. */
function useSeed(): MoreLikeSeed | null {
  const section = useAppSelector(({ home }) => home.section);
  const mayHandleStations = useAppSelector(({ auth }) => auth.canHandlePreMadeStations);
  const mayHandlePlaylists = useAppSelector(({ auth }) => auth.canHandlePreMadePlaylists);
  const stations = useAppSelector(selectMyStations);
  const playlists = useAppSelector(selectMyPlaylists);
  const [luck] = useState(Math.random);
  const [seed, setSeed] = useState<MoreLikeSeed | null>(null);

  const pool = [
    ...(mayHandleStations && section !== 'PLAYLISTS' ? stations : []),
    ...(mayHandlePlaylists && section !== 'STATIONS' ? playlists : []),
  ].filter(({ preMadeOriginId }) => preMadeOriginId);
  // `luck` is at least 0 and below 1, so the index stays inside the pool: 0.5 with five items
  // gives 2. An empty pool gives index 0 and thus `undefined`, which clears the seed below.
  const item = pool[Math.floor(luck * pool.length)];
  // State may be set during rendering here because the condition turns false as soon as there is a
  // seed. Without `!seed` this would loop, as `toMoreLikeSeed` returns a new object each time. The
  // check also keeps the first choice when the pool grows or changes order.
  if (item && !seed) setSeed(toMoreLikeSeed(item));
  if (!item && seed) setSeed(null);
  return seed;
}

function MoreLikeRow({ seed }: { seed: MoreLikeSeed }) {
  const { t } = useTranslation('home');
  const isMadeForBusiness = seed.kind === 'station' && Boolean(seed.businessType || seed.subBusinessType);
  // Hooks can't be called conditionally, so both run and the unwanted one is switched off: this
  // one by a null seed, the next by `isWanted`.
  const forBusiness = useBusinessStations(isMadeForBusiness ? seed : null);
  const curated = useCuratedItems(seed, !isMadeForBusiness);
  const { status, items, retry } = isMadeForBusiness ? forBusiness : curated;

  const titleEyebrow = t('More like');
  if (status === 'failed')
    return <FailedRow title={seed.title} titleEyebrow={titleEyebrow} onRetry={retry} />;
  // An answer without usable items still has the status 'filled', so the length has to be checked
  // too.
  if (status !== 'waiting' && items.length === 0) return null;
  return (
    <section>
      <header className="more-like-header">
        {seed.image && <LazyImage src={seed.image} alt="" wrapperClassName="more-like-cover" />}
        <SectionTitle title={seed.title} titleEyebrow={titleEyebrow} moreUrl={seed.href} />
      </header>
      <MediaItemList horizontalScroll items={items} loading={status === 'waiting'} skeletonCount={6} />
    </section>
  );
}

type Found = { status: ListStatus; items: MediaItem[]; retry: () => void };

function useBusinessStations(seed: MoreLikeSeed | null): Found {
  const { businessType, subBusinessType } = seed?.kind === 'station' ? seed : {};
  const query = seed && { businessType, subBusinessType, limit: MAX_ITEMS };
  const load = useLoad(query, stationsApi.fetchPreMadeStations);
  if (load.status !== 'answered') return { status: load.status, items: [], retry: load.retry };
  // The request is limited to 12 before the origin is removed, so a full answer that contains the
  // origin leaves 11 items.
  const items = load.answer.filter(({ id }) => id !== seed?.excludePremadeId);
  return { status: 'filled', items, retry: load.retry };
}

/** The curated stations or playlists that share most genres with the seed. */
function useCuratedItems(seed: MoreLikeSeed, isWanted: boolean): Found {
  const isStation = seed.kind === 'station';
  const curatedStations = useAppSelector(({ browse }) => browse.curatedStations);
  const curatedPlaylists = useAppSelector(({ browse }) => browse.curatedPlaylists);
  const status = useAppSelector(({ browse }) =>
    listStatus(browse, isStation ? 'curatedStations' : 'curatedPlaylists'),
  );
  const dispatch = useAppDispatch();

  const load = useCallback(
    (force = false) => {
      if (isStation) void dispatch(fetchCuratedStations({ force }));
      else void dispatch(fetchCuratedPlaylists({ force }));
    },
    [isStation, dispatch],
  );
  // Only a waiting list is requested from here. After a failure nothing is sent until the user
  // presses retry, which forces the request.
  const isMissing = isWanted && status === 'waiting';
  useEffect(() => {
    if (isMissing) load();
  }, [isMissing, load]);

  const items = useMemo(
    () => rankByGenreOverlap(seed, curatedStations, curatedPlaylists, MAX_ITEMS),
    [seed, curatedStations, curatedPlaylists],
  );
  return { status, items, retry: () => load(true) };
}

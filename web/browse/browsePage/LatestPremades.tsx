/*
 * Draws one horizontal list of new stations or playlists, with the differences between the two
 * kinds held in a table. The kind picks the state keys, the title and the two operations, and the
 * rest of the component is shared. Items come from the browse state and pass through
 * `useNewPremades` before they are drawn. Retrying and reaching the end both dispatch operations
 * whose results come back through the store.
 */
import { useTranslation } from 'react-i18next';
import {
  fetchCuratedPlaylists,
  fetchCuratedStations,
  fetchMoreCuratedPlaylists,
  fetchMoreCuratedStations,
} from '../../core/browse/browseOperations';
import { listStatus } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppDispatch } from '../../core/store/storeTypes';
import { MediaItemList } from '../../media/MediaItemList';
import { FailedRow } from '../../library/rows/LibraryRow';
import { selectMayHandle, type PremadeKind, type Premades } from '../premades';
import { useNewPremades } from './useNewPremades';

/**
 * `as const` keeps the state keys as literal types, so that `browse[list]` and
 * `browse[loadingMore]` below are typed by the field they read. A new kind needs an entry with all
 * five members.
 */
const LISTS = {
  stations: {
    list: 'curatedStations',
    loadingMore: 'loadingMoreCuratedStations',
    retry: (dispatch: AppDispatch) => dispatch(fetchCuratedStations({ force: true })),
    loadMore: (dispatch: AppDispatch) => dispatch(fetchMoreCuratedStations()),
    title: 'Latest stations',
  },
  playlists: {
    list: 'curatedPlaylists',
    loadingMore: 'loadingMoreCuratedPlaylists',
    retry: (dispatch: AppDispatch) => dispatch(fetchCuratedPlaylists({ force: true })),
    loadMore: (dispatch: AppDispatch) => dispatch(fetchMoreCuratedPlaylists()),
    title: 'Latest playlists',
  },
} as const;

/** All new pre-made stations or playlists. Scrolling to the end loads more. */
export function LatestPremades({ kind }: { kind: PremadeKind }) {
  const { t } = useTranslation('home');
  const { list, loadingMore, retry, loadMore, title } = LISTS[kind];
  const mayHandle = useAppSelector(state => selectMayHandle(state, kind));
  const status = useAppSelector(({ browse }) => listStatus(browse, list));
  // The return type joins the station and playlist arrays into one element type, which
  // `useNewPremades` needs to infer its `T`.
  const held = useAppSelector(({ browse }): readonly Premades[PremadeKind][] => browse[list]);
  const isLoadingMore = useAppSelector(({ browse }) => browse[loadingMore]);
  const items = useNewPremades(held);
  const dispatch = useAppDispatch();

  const titles = { titleEyebrow: t('Curated by Orvalia'), title: t(title) };
  // This check comes before the failed one, so a user who may not handle this kind doesn't see a
  // retry row either.
  if (!mayHandle) return null;
  if (status === 'failed') return <FailedRow {...titles} onRetry={() => retry(dispatch)} />;
  if (status !== 'waiting' && items.length === 0) return null;
  return (
    <MediaItemList
      {...titles}
      horizontalScroll
      disableHideTitle
      className={kind === 'stations' ? 'has-captions' : undefined}
      items={items}
      displaySkeletons={status === 'waiting'}
      loadingMore={isLoadingMore}
      onReachEnd={() => void loadMore(dispatch)}
    />
  );
}

/*
 * Shows one row of curated playlists, depending on the load status in the store: a retry row after
 * a failure, nothing if there is nothing to show, and otherwise the list. The page passes the
 * items, while the status covers the whole load, so both are checked.
 */
import { useTranslation } from 'react-i18next';
import { fetchCuratedPlaylists } from '../core/browse/browseOperations';
import type { PremadePlaylist } from '../core/playlists/playlistTypes';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { ExpandableItemList } from '../media/ExpandableItemList';
import { FailedRow } from '../library/rows/LibraryRow';
import { selectLatestPlaylistsStatus } from './home/homeStatus';
import { browsePath } from './searchAddress';

type CuratedPlaylistsRowProps = {
  title: string;
  /** The playlists of `browse.curatedPlaylists` that this page shows. */
  items: readonly PremadePlaylist[];
};

/** The newest playlists of the service's curators. */
export function CuratedPlaylistsRow({ title, items }: CuratedPlaylistsRowProps) {
  const { t } = useTranslation('home');
  const status = useAppSelector(selectLatestPlaylistsStatus);
  const dispatch = useAppDispatch();

  // Shared by both rows, so the heading stays the same when a retry succeeds.
  const titles = { title, titleEyebrow: t('Curated by Orvalia') };
  if (status === 'failed') {
    return <FailedRow {...titles} onRetry={() => dispatch(fetchCuratedPlaylists({ force: true }))} />;
  }
  // The load may have brought playlists although none of them is left for this page. Empty items
  // while waiting must not end here, because the skeletons are shown then.
  if (status === 'empty' || (status === 'filled' && items.length === 0)) return null;
  return (
    <ExpandableItemList
      {...titles}
      horizontalScroll
      disableHideTitle
      moreUrl={browsePath('PLAYLISTS')}
      items={items}
      displaySkeletons={status === 'waiting'}
    />
  );
}

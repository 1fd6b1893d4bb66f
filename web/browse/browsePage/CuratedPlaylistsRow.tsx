/*
 * Draws a row of curated playlists from the browse state in the store. The load status chooses
 * between a retry row, nothing, skeletons and cards, and `useNewPremades` first removes the
 * playlists that were in the library at opening. The row itself sends a request only when the user
 * retries.
 */
import { useTranslation } from 'react-i18next';
import { fetchCuratedPlaylists } from '../../core/browse/browseOperations';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { FailedRow } from '../../library/rows/LibraryRow';
import { selectLatestPlaylistsStatus } from '../home/homeStatus';
import { browsePath } from '../searchAddress';
import { useNewPremades } from './useNewPremades';

export function CuratedPlaylistsRow() {
  const { t } = useTranslation('home');
  const status = useAppSelector(selectLatestPlaylistsStatus);
  const items = useNewPremades(useAppSelector(({ browse }) => browse.curatedPlaylists));
  const dispatch = useAppDispatch();

  const titles = {
    titleEyebrow: t('Curated by Orvalia'),
    title: t('Explore recently designed playlists by Orvalia curators'),
  };
  if (status === 'failed') {
    return <FailedRow {...titles} onRetry={() => dispatch(fetchCuratedPlaylists({ force: true }))} />;
  }
  const isWaiting = status === 'waiting';
  // A successful load can still leave no cards if the library already holds those playlists, so
  // the filtered length counts too. While waiting, an empty list is normal and shows skeletons.
  if (status === 'empty' || (!isWaiting && items.length === 0)) return null;
  return (
    <ExpandableItemList
      {...titles}
      horizontalScroll
      disableHideTitle
      moreUrl={browsePath('PLAYLISTS')}
      items={items}
      displaySkeletons={isWaiting}
    />
  );
}

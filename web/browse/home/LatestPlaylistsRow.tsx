/*
 * Renders the home page row of curated playlists from the browse state as nothing, a retry row,
 * skeletons or the list, whichever the status calls for.
 */
import { useTranslation } from 'react-i18next';
import { fetchCuratedPlaylists } from '../../core/browse/browseOperations';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { FailedRow } from '../../library/rows/LibraryRow';
import { browsePath } from '../searchAddress';
import { selectLatestPlaylistsStatus } from './homeStatus';

export function LatestPlaylistsRow() {
  const { t } = useTranslation('home');
  const playlists = useAppSelector(({ browse }) => browse.curatedPlaylists);
  const status = useAppSelector(selectLatestPlaylistsStatus);
  const dispatch = useAppDispatch();

  const titles = { title: t('Latest playlists'), titleEyebrow: t('Curated by Orvalia') };
  // The selector also returns 'empty' when the user may not handle pre-made playlists, so the row
  // doesn't check that right itself.
  if (status === 'empty') return null;
  if (status === 'failed') {
    return <FailedRow {...titles} onRetry={() => dispatch(fetchCuratedPlaylists({ force: true }))} />;
  }
  return (
    <ExpandableItemList
      {...titles}
      horizontalScroll
      disableHideTitle
      moreUrl={browsePath('PLAYLISTS')}
      items={playlists}
      displaySkeletons={status === 'waiting'}
    />
  );
}

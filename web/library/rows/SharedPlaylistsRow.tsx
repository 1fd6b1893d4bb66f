/*
 * Shows one row of the playlists shared by the brand, or an error with a retry button in its
 * place. The playlists pass through the search of the library page before they reach the row.
 * While they load, nothing is shown, because the status `waiting` ends in the same empty result as
 * a list without items.
 */
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { fetchMySharedPlaylists } from '../../core/library/libraryOperations';
import { selectMySharedPlaylists } from '../../core/library/librarySelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { FailedRow, LibraryRow, useCreatorDescription, useLibrarySearch } from './LibraryRow';
import type { LibraryRowProps } from './LibraryRow';
import { useLibraryStatus } from './libraryStatus';

/** Playlists that the brand shares with its locations. */
export function SharedPlaylistsRow({ isLibrary = false }: LibraryRowProps) {
  const { t } = useTranslation(['playlist', 'home']);
  // A name of blanks only becomes an empty string and so counts as missing.
  const brandName = useAppSelector(state => selectUser(state)?.brandName?.trim());
  const playlists = useAppSelector(selectMySharedPlaylists);
  const status = useLibraryStatus('mySharedPlaylists', playlists);
  // `toReversed` returns a new array and leaves the input alone. Monday, Tuesday in the store
  // appears as Tuesday, Monday.
  const items = useLibrarySearch(isLibrary)(playlists).toReversed();
  const getDescription = useCreatorDescription();
  const dispatch = useAppDispatch();

  const titles = brandName
    ? { title: t('Playlists by {{brandName}}', { brandName }) }
    : { title: t('Shared with you'), titleEyebrow: t('by your brand', { ns: 'home' }) };
  if (status === 'failed') {
    return <FailedRow {...titles} onRetry={() => dispatch(fetchMySharedPlaylists())} />;
  }
  if (items.length === 0) return null;
  return <LibraryRow {...titles} items={items} getDescription={getDescription} isCounted={false} />;
}

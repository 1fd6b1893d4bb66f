/*
 * Shows the user's schedules in one row, with a skeleton while they load and an error with a retry
 * button if loading failed. Unlike the playlists, they keep the order of the store and have no
 * description.
 */
import { useTranslation } from 'react-i18next';
import { fetchMySchedules } from '../../core/library/libraryOperations';
import { selectMySchedules } from '../../core/library/librarySelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { FailedRow, LibraryRow, useLibrarySearch, WaitingRow, type LibraryRowProps } from './LibraryRow';
import { useLibraryStatus } from './libraryStatus';

export function YourSchedules({ isLibrary = false }: LibraryRowProps) {
  const { t } = useTranslation('home');
  const schedules = useAppSelector(selectMySchedules);
  const status = useLibraryStatus('mySchedules', schedules);
  const items = useLibrarySearch(isLibrary)(schedules);
  const dispatch = useAppDispatch();

  const title = t('Your schedules');
  if (status === 'waiting') return <WaitingRow title={title} />;
  if (status === 'failed') return <FailedRow title={title} onRetry={() => dispatch(fetchMySchedules())} />;
  // An empty list, or a search without a match, gives `false`, which React renders as nothing.
  return items.length > 0 && <LibraryRow title={title} items={items} />;
}

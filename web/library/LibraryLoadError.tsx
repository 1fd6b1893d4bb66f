import { reloadLibrary } from '../core/library/libraryOperations';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { reloadMissingZones } from '../core/zones/zonesOperations';
import { LoadError } from '../kit/pageParts/EmptyState';
import { selectHasFailedLists } from './rows/libraryStatus';

/** Stands beside what did load; nothing when that is all. */
export function LibraryLoadError() {
  const dispatch = useAppDispatch();
  const hasFailed = useAppSelector(selectHasFailedLists);
  const retry = () => {
    dispatch(reloadMissingZones());
    dispatch(reloadLibrary());
  };
  return (
    hasFailed && (
      <div role="alert">
        <LoadError onRetry={retry} />
      </div>
    )
  );
}

import { reloadLibrary } from '../core/library/libraryOperations';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { reloadMissingZones } from '../core/zones/zonesOperations';
import { LoadError } from '../kit/pageParts/EmptyState';
import { selectHasFailedLists } from './rows/libraryStatus';

/** Shown in addition to the lists that did load. Renders nothing if all of them did. */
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

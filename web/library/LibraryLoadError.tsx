import { useAppDispatch, useAppSelector } from '../core/hooks';
import { renewLibrary } from '../core/library/libraryOperations';
import { LoadError } from '../kit/base/pageParts/EmptyState';
import { selectHasFailedLists } from './rows/libraryStatus';

/** Stands beside what did load; nothing when that is all. */
export function LibraryLoadError() {
  const dispatch = useAppDispatch();
  const hasFailed = useAppSelector(selectHasFailedLists);
  return (
    hasFailed && (
      <div role="alert">
        <LoadError onRetry={() => dispatch(renewLibrary())} />
      </div>
    )
  );
}

import { useEffect, useRef } from 'react';
import { selectUserId } from '../../core/auth/authSelectors';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { renewLibrary } from '../../core/library/libraryOperations';
import { useIsOffline } from '../../core/network';

/** Loads the library once for each user; who starts without a network gets it when that is back. */
export function useLibraryReload() {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const { isOffline } = useIsOffline();
  const loadedFor = useRef<string>(null);

  useEffect(() => {
    if (!userId || isOffline || loadedFor.current === userId) return;
    loadedFor.current = userId;
    dispatch(renewLibrary());
  }, [dispatch, userId, isOffline]);
}

import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { useAppDispatch } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';

/** Loads a part of the results. Searching for the same text again retries what has failed. */
export function useSearchLoad(load: (text: string) => AppThunk<unknown>, text: string) {
  const dispatch = useAppDispatch();
  const { key } = useLocation();
  useEffect(() => {
    if (text.trim()) void dispatch(load(text));
  }, [dispatch, load, text, key]);
}

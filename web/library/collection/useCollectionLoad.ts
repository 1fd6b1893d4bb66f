import { useEffect } from 'react';
import { hasFailed } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import type { TrackCollection } from './trackCollections';

/** Does nothing while the list is already loading, for example after the sign-in. */
const renew =
  ({ slice, load }: TrackCollection): AppThunk =>
  (dispatch, getState) => {
    if (!getState()[slice].loads.list?.awaited) void dispatch(load({ force: true }));
  };

export type CollectionLoad = { status: 'loading' | 'loaded' | 'failed'; retry: () => void };

/**
 * Loads the list each time its page opens: other computers may have changed it, and a device needs the current index of
 * the clicked track.
 */
export function useCollectionLoad(collection: TrackCollection): CollectionLoad {
  const dispatch = useAppDispatch();
  const { items, loads } = useAppSelector(state => state[collection.slice]);
  useEffect(() => dispatch(renew(collection)), [dispatch, collection]);
  const retry = () => dispatch(renew(collection));
  if (items.length > 0 || loads.list?.result === 'answered') return { status: 'loaded', retry };
  return { status: hasFailed(loads, 'list') ? 'failed' : 'loading', retry };
}

import { useEffect } from 'react';
import { hasFailed } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import type { TrackCollection } from './trackCollections';

/** The sign-in may have asked for it a moment ago. */
const renew =
  ({ slice, load }: TrackCollection): AppThunk =>
  (dispatch, getState) => {
    if (!getState()[slice].loads.list?.awaited) void dispatch(load({ force: true }));
  };

export type CollectionLoad = { status: 'loading' | 'loaded' | 'failed'; retry: () => void };

/** Loads the list whenever its page opens: devices are told a place in it, and other computers change it too. */
export function useCollectionLoad(collection: TrackCollection): CollectionLoad {
  const dispatch = useAppDispatch();
  const { items, loads } = useAppSelector(state => state[collection.slice]);
  useEffect(() => dispatch(renew(collection)), [dispatch, collection]);
  const retry = () => dispatch(renew(collection));
  if (items.length > 0 || loads.list?.result === 'answered') return { status: 'loaded', retry };
  return { status: hasFailed(loads, 'list') ? 'failed' : 'loading', retry };
}

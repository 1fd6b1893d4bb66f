import { useEffect, useState } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { AppThunk } from '../../core/storeTypes';
import type { TrackCollection } from './trackCollections';

/** Gives whether the list can be trusted. An empty one may be that of a load which failed: it is asked for anew. */
const loadIfEmpty =
  ({ slice, load }: TrackCollection): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { items, hasFetched } = getState()[slice];
    if (items.length > 0) return true;
    const { meta } = await dispatch(load({ force: hasFetched }));
    return meta.requestStatus === 'fulfilled' || ('condition' in meta && meta.condition);
  };

export type CollectionLoad = { status: 'loading' | 'loaded' | 'failed'; retry: () => void };

/** Loads the list when its page opens, unless the store has it. */
export function useCollectionLoad(collection: TrackCollection): CollectionLoad {
  const dispatch = useAppDispatch();
  // The sign-in may have asked for it already.
  const { loading, hasFetched } = useAppSelector(state => state[collection.slice]);
  const [tries, setTries] = useState(0);
  const [answer, setAnswer] = useState<{ question: string; isLoaded: boolean }>();
  const question = `${collection.slice} ${hasFetched} ${tries}`;

  useEffect(() => {
    let isWanted = true;
    void dispatch(loadIfEmpty(collection)).then(isLoaded => isWanted && setAnswer({ question, isLoaded }));
    return () => {
      isWanted = false;
    };
  }, [dispatch, collection, question]);
  const retry = () => setTries(tries + 1);
  if (loading || !hasFetched || answer?.question !== question) return { status: 'loading', retry };
  return { status: answer.isLoaded ? 'loaded' : 'failed', retry };
}

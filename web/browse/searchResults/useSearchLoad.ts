import { useEffect, useState } from 'react';
import { useAppDispatch } from '../../core/hooks';
import type { AppThunk } from '../../core/storeTypes';

type Outcome = { meta: { requestStatus: 'fulfilled' } | { requestStatus: 'rejected'; condition: boolean } };
type SearchOperation = (text: string) => AppThunk<Promise<Outcome>>;

/** Asks for a part of the results, unless the store has it for this text. */
export function useSearchLoad(load: SearchOperation, text: string) {
  const dispatch = useAppDispatch();
  const [attempt, setAttempt] = useState(0);
  const [ended, setEnded] = useState<{ key: string; hasFailed: boolean }>();
  const key = `${attempt} ${text}`;
  useEffect(() => {
    if (!text.trim()) return undefined;
    let isWanted = true;
    void dispatch(load(text)).then(({ meta }) => {
      const hasFailed = meta.requestStatus === 'rejected' && !meta.condition;
      if (isWanted) setEnded({ key, hasFailed });
    });
    return () => {
      isWanted = false;
    };
  }, [dispatch, load, text, key]);
  const outcome = ended?.key === key ? ended : undefined;
  return {
    isLoading: !outcome,
    hasFailed: Boolean(outcome?.hasFailed),
    retry: () => setAttempt(attempt + 1),
  };
}

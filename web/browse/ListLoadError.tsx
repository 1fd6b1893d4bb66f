/*
 * Watches the load status of one list in the `enums` state and, if it failed, offers a button that
 * dispatches the matching load again.
 */
import { fetchBusinessTypes, fetchGenresTypes, fetchMoodsTypes } from '../core/enums/enumsOperations';
import { listStatus } from '../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import type { AppThunk } from '../core/store/storeTypes';
import { LoadError } from '../kit/pageParts/EmptyState';

/**
 * The keys are also the names under which `listStatus` looks up the lists, so a new list needs the
 * same name in both places.
 */
const LOADS: Record<'businessTypes' | 'genres' | 'moods', () => AppThunk<unknown>> = {
  businessTypes: fetchBusinessTypes,
  genres: fetchGenresTypes,
  moods: fetchMoodsTypes,
};

/** A retry button for a page that is empty because its list failed to load. */
export function ListLoadError({ list }: { list: keyof typeof LOADS }) {
  const dispatch = useAppDispatch();
  const isMissing = useAppSelector(({ enums }) => listStatus(enums, list) === 'failed');
  return isMissing && <LoadError onRetry={() => void dispatch(LOADS[list]())} />;
}

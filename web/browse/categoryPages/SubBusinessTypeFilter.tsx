/*
 * Filter chips for the sub-business types of a business type. The types are named and sorted, then
 * an effect asks which of them have content, and only the available ones become chips. Expanding
 * the row raises `wantedCount`, which runs the effect again for more. Clicking a chip changes the
 * selection in the genre state, which other parts of the page read.
 */
import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import {
  fetchBusinessTypeSubBusinessTypeContent,
  fetchSubBusinessTypeAvailability,
  isAvailable,
} from '../../core/genre/genreOperations';
import { genreActions } from '../../core/genre/genreSlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { Chip } from '../../kit/chips/Chip';
import { useSubBusinessTypeName, useSubBusinessTypes } from '../businessTypes';
import { selectMayHandleAny } from '../premades';
import { FilterChips, useCollapsibleChips } from './FilterChips';

export function SubBusinessTypeFilter({ businessTypeId }: { businessTypeId: string }) {
  const { t } = useTranslation('artist');
  const mayHandleAny = useAppSelector(selectMayHandleAny);
  const { subBusinessTypes, loading: areTypesLoading } = useSubBusinessTypes(businessTypeId);
  const availability = useAppSelector(({ genre }) => genre.subBusinessTypeAvailability);
  // True while an availability request is pending.
  const isCheckingAvailability = useAppSelector(({ genre }) =>
    Boolean(genre.loads.subTypeAvailability?.awaited),
  );
  const isPageLoading = useAppSelector(({ genre }) => genre.loading);
  const chosenKeys = useAppSelector(({ genre }) => genre.selectedSubBusinessTypeIds);
  const loadingKeys = useAppSelector(({ genre }) => genre.filteringSubBusinessTypeIds);
  const nameOf = useSubBusinessTypeName();
  const dispatch = useAppDispatch();

  const collapsible = useCollapsibleChips(5);
  const { wantedCount } = collapsible;

  // The effect below depends on this list, so a new array on each render would abort and restart
  // the check. `map` makes a copy, so sorting leaves the list of the hook alone.
  const inOrder = useMemo(
    () =>
      subBusinessTypes
        .map(({ key }) => ({ id: key, text: nameOf(key) }))
        .sort((a, b) => a.text.localeCompare(b.text)),
    [subBusinessTypes, nameOf],
  );
  // Without permission, or before the types are known, nothing is requested.
  useEffect(() => {
    if (!mayHandleAny || inOrder.length === 0) return undefined;
    const subBusinessTypeKeys = inOrder.map(({ id }) => id);
    const load = dispatch(
      fetchSubBusinessTypeAvailability({ businessTypeId, subBusinessTypeKeys, wantedCount }),
    );
    // Ends the old check before one with another count or business type starts.
    return () => load.abort();
  }, [mayHandleAny, inOrder, businessTypeId, wantedCount, dispatch]);

  if (!mayHandleAny) return null;
  // `isLoading` also covers the moment when the types are known but the first check hasn't set
  // `availability`. `hasMore` needs more types than fit in the line and at least one without an
  // entry in `availability`.
  return (
    <FilterChips
      collapsible={collapsible}
      isLoading={areTypesLoading || isCheckingAvailability || (inOrder.length > 0 && availability === null)}
      hasMore={inOrder.length > collapsible.max && inOrder.some(({ id }) => !availability?.[id])}
      leading={
        <Chip
          size="small"
          text={t('All')}
          active={chosenKeys.length === 0}
          ariaPressed={chosenKeys.length === 0}
          disabled={isPageLoading}
          onClick={() => dispatch(genreActions.resetSubBusinessTypeFilters())}
        />
      }
      chips={inOrder
        .filter(({ id }) => isAvailable(availability?.[id]))
        .map(({ id, text }) => ({
          id,
          text,
          isActive: chosenKeys.includes(id),
          isDisabled: isPageLoading || loadingKeys.includes(id),
        }))}
      onToggle={({ id, isActive }) => {
        // Deselecting only changes the store, while selecting has to fetch the content of the
        // type.
        if (isActive) dispatch(genreActions.removeSubBusinessTypeFilter(id));
        else
          void dispatch(fetchBusinessTypeSubBusinessTypeContent({ businessTypeId, subBusinessTypeId: id }));
      }}
    />
  );
}

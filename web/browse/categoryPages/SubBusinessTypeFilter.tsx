import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import {
  fetchBusinessTypeSubBusinessTypeContent,
  fetchSubBusinessTypeAvailability,
} from '../../core/genre/genreOperations';
import { genreActions } from '../../core/genre/genreSlice';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { Chip } from '../../kit/base/chips/Chip';
import { useSubBusinessTypeName, useSubBusinessTypes } from '../businessTypes';
import { selectMayHandleAny } from '../premades';
import { FilterChips } from './FilterChips';

/** Narrows the page to some specialities of the trade. */
export function SubBusinessTypeFilter({ businessTypeId }: { businessTypeId: string }) {
  const { t } = useTranslation('artist');
  const mayHandleAny = useAppSelector(selectMayHandleAny);
  const { subBusinessTypes, loading: areTypesLoading } = useSubBusinessTypes(businessTypeId);
  const availability = useAppSelector(({ genre }) => genre.subBusinessTypeAvailability);
  const isPageLoading = useAppSelector(({ genre }) => genre.loading);
  const chosenKeys = useAppSelector(({ genre }) => genre.selectedSubBusinessTypeIds);
  const loadingKeys = useAppSelector(({ genre }) => genre.filteringSubBusinessTypeIds);
  const nameOf = useSubBusinessTypeName();
  const dispatch = useAppDispatch();

  useEffect(() => {
    if (!mayHandleAny || subBusinessTypes.length === 0) return undefined;
    const subBusinessTypeKeys = subBusinessTypes.map(({ key }) => key);
    const load = dispatch(fetchSubBusinessTypeAvailability({ businessTypeId, subBusinessTypeKeys }));
    return () => load.abort();
  }, [mayHandleAny, subBusinessTypes, businessTypeId, dispatch]);

  const available = useMemo(
    () =>
      subBusinessTypes
        .filter(({ key }) => availability?.[key]?.stations || availability?.[key]?.playlists)
        .map(({ key }) => ({ id: key, text: nameOf(key) }))
        .sort((a, b) => a.text.localeCompare(b.text)),
    [subBusinessTypes, availability, nameOf],
  );
  if (!mayHandleAny) return null;
  return (
    <FilterChips
      most={5}
      isLoading={areTypesLoading || (subBusinessTypes.length > 0 && availability === null)}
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
      chips={available.map(({ id, text }) => ({
        id,
        text,
        isActive: chosenKeys.includes(id),
        isDisabled: isPageLoading || loadingKeys.includes(id),
      }))}
      onPress={({ id, isActive }) => {
        if (isActive) dispatch(genreActions.removeSubBusinessTypeFilter(id));
        else
          void dispatch(fetchBusinessTypeSubBusinessTypeContent({ businessTypeId, subBusinessTypeId: id }));
      }}
    />
  );
}

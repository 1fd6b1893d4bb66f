import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import {
  fetchBusinessTypeAvailability,
  fetchGenreBusinessTypeContent,
  fetchMoodBusinessTypeContent,
} from '../../core/genre/genreOperations';
import { genreActions } from '../../core/genre/genreSlice';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { AppThunk } from '../../core/storeTypes';
import { useBusinessTypes } from '../businessTypes';
import { selectOwnBusinessType } from '../home/homeStatus';
import { selectMayHandleAny } from '../premades';
import { FilterChips } from './FilterChips';

/** Without a genre the page is that of a mood. */
type Page = { genreId?: string };

const choose =
  (businessTypeId: string, { genreId }: Page): AppThunk =>
  dispatch => {
    if (genreId) void dispatch(fetchGenreBusinessTypeContent({ genreId, businessTypeId }));
    else void dispatch(fetchMoodBusinessTypeContent({ businessTypeId }));
  };

/** The page's own load may have brought what there is for it. */
const chooseOwn =
  (businessTypeId: string, page: Page): AppThunk =>
  (dispatch, getState) => {
    const { businessTypeStations, businessTypePlaylists } = getState().genre;
    const isLoaded = businessTypeStations.length + businessTypePlaylists.length > 0;
    if (page.genreId && isLoaded) dispatch(genreActions.selectLoadedBusinessType(businessTypeId));
    else dispatch(choose(businessTypeId, page));
  };

/** Narrows the page to what was made for some kinds of business; the user's own is chosen by itself. */
export function BusinessTypeFilter({ genreId }: Page) {
  const { t } = useTranslation('businessType');
  const mayHandleAny = useAppSelector(selectMayHandleAny);
  const { businessTypes, loading: areTypesLoading } = useBusinessTypes();
  const availability = useAppSelector(({ genre }) => genre.businessTypeAvailability);
  const isPageLoading = useAppSelector(({ genre }) => genre.loading);
  const chosenIds = useAppSelector(({ genre }) => genre.selectedBusinessTypeIds);
  const loadingIds = useAppSelector(({ genre }) => genre.filteringBusinessTypeIds);
  const dispatch = useAppDispatch();

  useEffect(() => {
    if (!mayHandleAny || businessTypes.length === 0) return undefined;
    const load = dispatch(fetchBusinessTypeAvailability({ businessTypes, genreId }));
    return () => load.abort();
  }, [mayHandleAny, businessTypes, genreId, dispatch]);

  const available = useMemo(
    () =>
      businessTypes
        .map(({ name }) => name)
        .filter(name => availability?.[name]?.stations || availability?.[name]?.playlists)
        .toSorted((a, b) => a.localeCompare(b)),
    [businessTypes, availability],
  );
  const ownType = useAppSelector(state => selectOwnBusinessType(state)?.name);
  const isOwnMissing =
    mayHandleAny && !isPageLoading && chosenIds.length === 0 && available.includes(ownType ?? '');
  useEffect(() => {
    if (ownType && isOwnMissing) dispatch(chooseOwn(ownType, { genreId }));
  }, [ownType, isOwnMissing, genreId, dispatch]);

  if (!mayHandleAny) return null;
  return (
    <FilterChips
      most={6}
      isLoading={areTypesLoading || (businessTypes.length > 0 && availability === null)}
      chips={available.map(id => ({
        id,
        text: t(id),
        isActive: chosenIds.includes(id),
        isDisabled: isPageLoading || loadingIds.includes(id),
      }))}
      onPress={({ id, isActive }) =>
        dispatch(isActive ? genreActions.removeBusinessTypeFilter(id) : choose(id, { genreId }))
      }
    />
  );
}

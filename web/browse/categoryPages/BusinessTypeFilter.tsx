/*
 * Shows chips that filter a genre or mood page by business type. Once the types are known, an
 * effect requests their availability, and only available types become chips. A second effect
 * selects the user's own type while nothing is chosen. Toggling a chip either removes the filter
 * or loads the content for that type; the choice itself lives in the `genre` state, which other
 * parts of the page read as well.
 */
import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { BusinessType } from '../../core/enums/enumTypes';
import {
  fetchBusinessTypeAvailability,
  fetchGenreBusinessTypeContent,
  fetchMoodBusinessTypeContent,
  isAvailable,
} from '../../core/genre/genreOperations';
import { genreActions } from '../../core/genre/genreSlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { useBusinessTypes } from '../businessTypes';
import { selectOwnBusinessType } from '../home/homeStatus';
import { selectMayHandleAny } from '../premades';
import { FilterChips, useCollapsibleChips } from './FilterChips';

/** Mood pages have no `genreId`. */
type Page = { genreId?: string };

/**
 * Loads the content for one business type, with the request that suits the kind of page.
 */
const choose =
  (businessTypeId: string, { genreId }: Page): AppThunk =>
  dispatch => {
    if (genreId) void dispatch(fetchGenreBusinessTypeContent({ genreId, businessTypeId }));
    else void dispatch(fetchMoodBusinessTypeContent({ businessTypeId }));
  };

/** Filters the page by business type. The user's own one is selected at first. */
export function BusinessTypeFilter({ genreId }: Page) {
  const { t } = useTranslation('businessType');
  const mayHandleAny = useAppSelector(selectMayHandleAny);
  const { businessTypes, loading: areTypesLoading } = useBusinessTypes();
  const availability = useAppSelector(({ genre }) => genre.businessTypeAvailability);
  const isCheckingAvailability = useAppSelector(({ genre }) =>
    Boolean(genre.loads.typeAvailability?.awaited),
  );
  const isPageLoading = useAppSelector(({ genre }) => genre.loading);
  const chosenIds = useAppSelector(({ genre }) => genre.selectedBusinessTypeIds);
  const loadingIds = useAppSelector(({ genre }) => genre.filteringBusinessTypeIds);
  const dispatch = useAppDispatch();

  const ownType = useAppSelector(state => selectOwnBusinessType(state)?.name);
  const collapsible = useCollapsibleChips(6);
  const { wantedCount } = collapsible;

  // `isOther` gives 0 for the user's own type and 1 for the rest, so the own type comes first and
  // the others follow by their untranslated name. The availability request gets the types in this
  // order too.
  const inOrder = useMemo(() => {
    const isOther = ({ name }: BusinessType) => Number(name !== ownType);
    return businessTypes.toSorted((a, b) => isOther(a) - isOther(b) || a.name.localeCompare(b.name));
  }, [businessTypes, ownType]);
  // A change of page, types or `wantedCount` aborts the running request before the next one
  // starts, and so does leaving the page.
  useEffect(() => {
    if (!mayHandleAny || inOrder.length === 0) return undefined;
    const load = dispatch(fetchBusinessTypeAvailability({ businessTypes: inOrder, genreId, wantedCount }));
    return () => load.abort();
  }, [mayHandleAny, inOrder, genreId, wantedCount, dispatch]);

  // Genre pages load the content for the user's business type themselves.
  const isOwnLoaded = useAppSelector(
    ({ genre }) =>
      Boolean(genreId) && genre.businessTypeStations.length + genre.businessTypePlaylists.length > 0,
  );
  const hasOwn = isOwnLoaded || isAvailable(availability?.[ownType ?? '']);
  // True whenever no type is chosen, not just at first, so an emptied choice falls back to the
  // user's own type. It waits until the page has loaded.
  const isOwnMissing = mayHandleAny && !isPageLoading && chosenIds.length === 0 && hasOwn;
  // If the page already has the content, marking the type as selected is enough. Otherwise its
  // content is requested first.
  useEffect(() => {
    if (!ownType || !isOwnMissing) return;
    dispatch(isOwnLoaded ? genreActions.selectLoadedBusinessType(ownType) : choose(ownType, { genreId }));
  }, [ownType, isOwnMissing, isOwnLoaded, genreId, dispatch]);

  // Has to come after the hooks, as React needs them to run in the same order in each render.
  if (!mayHandleAny) return null;
  // `availability` is null until a result exists, which counts as loading. `hasMore` stays true
  // while some type has no entry there yet. A chip is disabled while the page or its own content
  // loads.
  return (
    <FilterChips
      collapsible={collapsible}
      isLoading={areTypesLoading || isCheckingAvailability || availability === null}
      hasMore={inOrder.some(({ name }) => !availability?.[name])}
      chips={inOrder
        .filter(({ name }) => isAvailable(availability?.[name]))
        .map(({ name }) => ({
          id: name,
          text: t(name),
          isActive: chosenIds.includes(name),
          isDisabled: isPageLoading || loadingIds.includes(name),
        }))}
      onToggle={({ id, isActive }) =>
        dispatch(isActive ? genreActions.removeBusinessTypeFilter(id) : choose(id, { genreId }))
      }
    />
  );
}

/*
 * Draws the rows of pre-made stations for one business type. Without selected sub-business types,
 * the rows come from the `businessTypeStations` in the store. With a selection, there is a row for
 * each selected type that has stations or is still loading them. If one or two types are selected,
 * stations of the unselected types are requested here as well and follow in a last row. That
 * answer is read from `useLoad`, not from the genre state.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { findBusinessType } from '../../core/enums/enumRules';
import type { GenreState } from '../../core/genre/genreTypes';
import { sendAll } from '../../core/requests/settleAll';
import { useLoad } from '../../core/requests/useLoad';
import { stationsApi } from '../../core/stations/stationsApi';
import type { PremadeStation } from '../../core/stations/stationTypes';
import { useAppSelector } from '../../core/store/hooks';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { useSubBusinessTypeName, useSubBusinessTypes } from '../businessTypes';
import { AnimatedList } from './AnimatedList';

type Section = {
  kind: 'business' | 'speciality' | 'others';
  /**
   * Empty for 'others'. Together with `kind` it forms the list key.
   */
  id: string;
  /**
   * An empty list is drawn as skeletons.
   */
  stations: readonly PremadeStation[];
};

type BusinessTypeStationsSectionProps = {
  /** Translated name of the business type. */
  name: string;
  businessTypeId: string;
};

/** Stations for the business type. Stations for the selected sub-business types come first. */
export function BusinessTypeStationsSection({ name, businessTypeId }: BusinessTypeStationsSectionProps) {
  const genre = useAppSelector(state => state.genre);
  const others = useOtherStations(businessTypeId);
  const sections = useMemo(() => {
    const shown = listStationSections(genre, businessTypeId);
    // The extra row only follows other rows, so it is left out if there are none.
    if (genre.selectedSubBusinessTypeIds.length === 0 || shown.length === 0) return shown;
    // Duplicates go before the cut to `MAX_OTHERS`, so they don't use up places. If "a" is shown
    // and the others are a, b and c, the last row has b and c.
    const ids = new Set(shown.flatMap(({ stations }) => stations.map(({ id }) => id)));
    const stations = others.filter(({ id }) => !ids.has(id)).slice(0, MAX_OTHERS);
    // An empty section would show skeletons that nothing replaces.
    return stations.length > 0 ? [...shown, { kind: 'others', id: '', stations } as const] : shown;
  }, [genre, others, businessTypeId]);
  return (
    <AnimatedList
      items={sections}
      getKey={({ kind, id }) => `${kind}:${id}`}
      renderItem={section => <StationsSection section={section} pageName={name} />}
    />
  );
}

/** Sections without stations are still loading. */
function listStationSections(genre: GenreState, businessTypeId: string): Section[] {
  const { selectedSubBusinessTypeIds, filteringSubBusinessTypeIds, subBusinessTypeAvailability } = genre;
  if (selectedSubBusinessTypeIds.length === 0) {
    const groups = genre.businessTypeStations;
    // Stands in for the groups until they arrive. Once loading has ended without groups, there are
    // no rows.
    if (groups.length === 0 && genre.loading) return [{ kind: 'business', id: businessTypeId, stations: [] }];
    return groups.map(group => ({ kind: 'business', ...group }));
  }
  return selectedSubBusinessTypeIds.flatMap((id): Section[] => {
    const stations = genre.filteredSubBusinessTypeStations.find(({ key }) => key === id)?.stations ?? [];
    // Only an explicit `false` rules stations out. An unknown availability still counts as
    // loading.
    const isLoading =
      filteringSubBusinessTypeIds.includes(id) && subBusinessTypeAvailability?.[id]?.stations !== false;
    return stations.length > 0 || isLoading ? [{ kind: 'speciality', id, stations }] : [];
  });
}

function StationsSection({ section, pageName }: { section: Section; pageName: string }) {
  const { t } = useTranslation('home');
  const { kind, id, stations } = section;
  const nameOf = useSubBusinessTypeName();
  const list = {
    items: stations,
    isExpandable: true,
    displaySkeletons: stations.length === 0,
    className: 'has-captions',
  };
  // This section has no type to name, so it has a fixed title.
  if (kind === 'others') return <ExpandableItemList {...list} title={t('You may also like')} />;
  return (
    <ExpandableItemList
      {...list}
      title={kind === 'business' ? pageName : nameOf(id)}
      titleEyebrow={t('Stations made for', { name: '' }).trim()}
      preferAreaAsImageTitle={kind === 'speciality'}
    />
  );
}

const MAX_OTHERS = 30;
const MAX_PER_TYPE = 20;
/** If more sub-business types are selected, stations for the unselected ones are not shown. */
const MAX_SELECTED = 2;

/**
 * One shared array, so that `others` stays the same between renders and the memo above isn't
 * recomputed.
 */
const NO_STATIONS: PremadeStation[] = [];

/** Stations for the sub-business types that aren't selected. */
function useOtherStations(businessTypeId: string): PremadeStation[] {
  const { subBusinessTypes } = useSubBusinessTypes(businessTypeId);
  const chosenKeys = useAppSelector(({ genre }) => genre.selectedSubBusinessTypeIds);
  const businessType = useAppSelector(
    ({ enums }) => findBusinessType(enums.businessTypes, businessTypeId)?.key || businessTypeId,
  );
  // Nothing is requested for an empty selection or for three types and more.
  const isWanted = chosenKeys.length > 0 && chosenKeys.length <= MAX_SELECTED;
  const keys = subBusinessTypes.map(({ key }) => key).filter(key => !chosenKeys.includes(key));
  const load = useLoad(isWanted && keys.length > 0 ? { businessType, keys } : null, loadStationsOf);
  // During loading and after a failure the list is empty, which just leaves the row out.
  return load.status === 'answered' ? load.answer : NO_STATIONS;
}

/**
 * Sends a request for each key. A failed one counts as empty, so the stations of the other types
 * still appear.
 */
async function loadStationsOf({ businessType, keys }: { businessType: string; keys: string[] }) {
  const lists = await sendAll(keys, subBusinessType =>
    stationsApi
      .fetchPreMadeStations({ businessType, subBusinessType, limit: MAX_PER_TYPE })
      .catch(() => NO_STATIONS),
  );
  // Merges by id: the lists [a, b] and [a, c] become a, b, c.
  return [...new Map(lists.flat().map(station => [station.id, station])).values()];
}

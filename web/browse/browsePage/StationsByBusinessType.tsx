/*
 * Loads the stations grouped by business type and draws a row for each group that has something
 * new to show. An outer check decides whether the part that fetches is mounted at all. The groups
 * then pass from the store through `useOtherGroups`, which names, filters and sorts them, and a
 * timer reveals the result a few rows at a time.
 */
import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { findBusinessType } from '../../core/enums/enumRules';
import { fetchStationsGroupedByBusinessType } from '../../core/premades/premadeStationsOperations';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { selectOwnBusinessType } from '../home/homeStatus';
import { selectMayHandle } from '../premades';
import { useLibraryIdsAtOpening, useNewPremades } from './useNewPremades';

/**
 * With eight groups, the rows shown go from 2 to 5 to 8, with a pause of 50 ms before each step.
 */
const FIRST_GROUPS = 2;
const NEXT_GROUPS = 3;
const PAUSE_MS = 50;

/** A row of new stations for each business type except the user's. */
export function StationsByBusinessType() {
  const mayHandle = useAppSelector(state => selectMayHandle(state, 'stations'));
  const curated = useNewPremades(useAppSelector(({ browse }) => browse.curatedStations));
  const isWaiting = useAppSelector(({ browse }) => browse.loadingCuratedStations);
  // Waiting counts as well, so the groups can start loading before the curated stations have
  // arrived. If those turn out to hold nothing new, the groups are unmounted.
  return mayHandle && (isWaiting || curated.length > 0) && <Groups />;
}

function Groups() {
  const { t } = useTranslation('home');
  const hasTypes = useAppSelector(({ enums }) => enums.businessTypes.length > 0);
  const isLoading = useAppSelector(({ premadeStations }) => premadeStations.loading);
  const groups = useOtherGroups();
  const dispatch = useAppDispatch();
  useEffect(() => {
    if (hasTypes) void dispatch(fetchStationsGroupedByBusinessType());
  }, [hasTypes, dispatch]);

  // Renders dozens of rows in steps, so that the first ones appear at once.
  const [shownCount, setShownCount] = useState(FIRST_GROUPS);
  // Becomes false once every group is shown, which ends the chain of timers. Each step changes
  // `shownCount`, and that runs the effect again for the next one.
  const hasHidden = !isLoading && shownCount < groups.length;
  useEffect(() => {
    if (!hasHidden) return undefined;
    const timer = setTimeout(() => setShownCount(shownCount + NEXT_GROUPS), PAUSE_MS);
    // Stops a pending step when the component unmounts or the groups start loading again.
    return () => clearTimeout(timer);
  }, [hasHidden, shownCount]);

  if (isLoading) {
    return (
      <div role="status" aria-busy>
        <ExpandableItemList
          horizontalScroll
          displaySkeletons
          items={[]}
          title={<Skeleton width={140} height={16} />}
        />
      </div>
    );
  }
  return groups
    .slice(0, shownCount)
    .map(({ id, name, stations }) => (
      <ExpandableItemList
        key={id}
        horizontalScroll
        className="has-captions"
        titleEyebrow={t('Latest stations')}
        title={name}
        items={stations}
      />
    ));
}

/** Sorted by name, without the user's business type, which has a row above. */
function useOtherGroups() {
  const { t } = useTranslation('businessType');
  const groups = useAppSelector(({ premadeStations }) => premadeStations.groups);
  const types = useAppSelector(({ enums }) => enums.businessTypes);
  const own = useAppSelector(selectOwnBusinessType);
  const libraryIds = useLibraryIdsAtOpening();
  // Stations are filtered before the groups, so a group whose stations were all in the library is
  // dropped too.
  return useMemo(
    () =>
      Object.values(groups)
        .map(({ businessType, stations }) => {
          const type = findBusinessType(types, businessType);
          // `type` has to be checked for undefined: while the user's own type is unknown, `own`
          // may be undefined as well, and every group of an unknown type would pass for the
          // user's.
          return {
            id: businessType,
            isOwn: type !== undefined && type === own,
            name: t(type?.name ?? businessType),
            stations: stations.filter(({ id }) => !libraryIds.has(id)),
          };
        })
        .filter(({ isOwn, stations }) => !isOwn && stations.length > 0)
        .sort((a, b) => a.name.localeCompare(b.name)),
    [groups, types, own, libraryIds, t],
  );
}

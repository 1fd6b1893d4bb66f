/*
 * Provides what rows of seasonal content have in common. `useSeasons` starts the load and returns
 * the sorted seasons, `selectSeasonalStatus` derives from the same state how far the content of a
 * kind is, and the two components draw a row with items or a failed one with a retry.
 */
import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { sortSeasonsByProximity } from '../core/seasons/seasonRules';
import { fetchCurrentSeasonalContent } from '../core/seasons/seasonsOperations';
import type { Season } from '../core/seasons/seasonTypes';
import type { ListStatus } from '../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import type { RootState } from '../core/store/rootState';
import { ExpandableItemList } from '../media/ExpandableItemList';
import type { MediaItem } from '../media/mediaItem';
import { MediaItemList } from '../media/MediaItemList';
import { FailedRow } from '../library/rows/LibraryRow';
import { selectMayHandleAny, type PremadeKind } from './premades';

/** Ignores the filters of a row, so the row may be empty although the status is "filled". */
export function selectSeasonalStatus({ seasons }: RootState, kind: PremadeKind): ListStatus {
  const content = kind === 'stations' ? seasons.stationsBySeason : seasons.playlistsBySeason;
  // Comes first, so content that is already there stays visible even if the kind is listed as
  // failed.
  if (Object.values(content).some(items => items.length > 0)) return 'filled';
  // While a load is awaited, for instance after a retry, the row waits instead of showing the old
  // failure.
  if (seasons.failed.includes(kind)) return seasons.loads.seasons?.awaited ? 'waiting' : 'failed';
  // No items mean "empty" only once the seasons are loaded.
  return seasons.loaded ? 'empty' : 'waiting';
}

/** The current seasons, the nearest first. Loads them and their content if necessary. */
export function useSeasons(): Season[] {
  const seasons = useAppSelector(state => state.seasons.seasons);
  const mayHandleAny = useAppSelector(selectMayHandleAny);
  const dispatch = useAppDispatch();
  useEffect(() => {
    // Users who may handle neither kind cause no request. The effect runs again if that changes.
    if (mayHandleAny) void dispatch(fetchCurrentSeasonalContent());
  }, [mayHandleAny, dispatch]);
  // Keeps the same array until the seasons change, so it can serve as a dependency elsewhere.
  return useMemo(() => sortSeasonsByProximity(seasons), [seasons]);
}

type SeasonalRowProps = {
  title: string;
  items: MediaItem[];
  /** The seasons that the items are from. */
  matching: Season[];
  horizontalScroll: boolean;
};

export function SeasonalRow({ title, items, matching, horizontalScroll }: SeasonalRowProps) {
  const { t } = useTranslation('season');
  if (items.length === 0) return null;
  const [season, ...others] = matching;
  // With exactly one season its name becomes the title and the row's title moves above it, as in
  // "Seasonal stations / Christmas". With several seasons the row's own title stays.
  const titles =
    season && others.length === 0
      ? { titleEyebrow: title, title: t(season.key, { defaultValue: season.name }) }
      : { title };
  return horizontalScroll ? (
    <MediaItemList horizontalScroll disableHideTitle items={items} {...titles} />
  ) : (
    <ExpandableItemList isExpandable disableHideTitle items={items} {...titles} />
  );
}

export function FailedSeasonalRow({ title }: { title: string }) {
  const dispatch = useAppDispatch();
  return <FailedRow title={title} onRetry={() => dispatch(fetchCurrentSeasonalContent({ force: true }))} />;
}

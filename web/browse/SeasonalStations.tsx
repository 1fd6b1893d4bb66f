/*
 * Shows a row of stations for the current seasons, optionally narrowed to a genre or a business
 * type. Without a business type the stations come from the store; with one, they are requested
 * season by season and replace those of the store. Both sources have the same shape, a record by
 * season key, so one filter serves them before `collectSeasonal` builds the row's content.
 */
import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { findBusinessType } from '../core/enums/enumRules';
import { logError } from '../core/log';
import { useLoad } from '../core/requests/useLoad';
import type { Season } from '../core/seasons/seasonTypes';
import { stationsApi } from '../core/stations/stationsApi';
import type { PremadeStation } from '../core/stations/stationTypes';
import { useAppSelector } from '../core/store/hooks';
import { useDelayContentBelow } from './delayedContent';
import { collectSeasonal, includesName } from './seasonalRules';
import { FailedSeasonalRow, SeasonalRow, selectSeasonalStatus, useSeasons } from './seasonalRow';

type SeasonalStationsProps = {
  excludeStationIds?: ReadonlySet<string | undefined>;
  genreId?: string;
  businessTypeId?: string;
  horizontalScroll?: boolean;
};

/**
 * Kept outside the component so that the default is the same object on each render and the memo
 * below stays valid.
 */
const NO_IDS: ReadonlySet<string> = new Set();

/** Pre-made stations of the current seasons. */
export const SeasonalStations = memo(function SeasonalStations({
  excludeStationIds = NO_IDS,
  genreId,
  businessTypeId,
  horizontalScroll = true,
}: SeasonalStationsProps) {
  const { t } = useTranslation('home');
  const mayHandle = useAppSelector(({ auth }) => auth.canHandlePreMadeStations);
  const seasons = useSeasons();
  const forAll = useAppSelector(state => state.seasons.stationsBySeason);
  const forBusinessType = useBusinessTypeStations(mayHandle ? businessTypeId : undefined, seasons);
  const status = useAppSelector(state => selectSeasonalStatus(state, 'stations'));
  // Without seasons nothing is requested, so `forBusinessType` would never be filled. The check of
  // the length keeps the content below from waiting for it.
  const isPending = Boolean(businessTypeId) && seasons.length > 0 && !forBusinessType;
  useDelayContentBelow(mayHandle && (status === 'waiting' || isPending));

  // While the stations for the business type are loading, this is `undefined` and each season
  // counts as empty. The general stations are not shown in their place.
  const stationsBySeason = businessTypeId ? forBusinessType : forAll;
  const { items, matching } = useMemo(
    () =>
      collectSeasonal(seasons, ({ key }) =>
        (stationsBySeason?.[key] ?? []).filter(
          ({ id, genres }) => !excludeStationIds.has(id) && (!genreId || includesName(genres, genreId)),
        ),
      ),
    [seasons, stationsBySeason, excludeStationIds, genreId],
  );
  const title = t('Seasonal stations');
  if (!mayHandle) return null;
  // The status describes the stations in the store, so the retry row is limited to the list
  // without filters.
  if (status === 'failed' && !genreId && !businessTypeId) return <FailedSeasonalRow title={title} />;
  return <SeasonalRow {...{ title, items, matching, horizontalScroll }} />;
});

type StationsBySeason = Record<string, PremadeStation[]>;

/** Returns `undefined` until the stations of all seasons are loaded. */
function useBusinessTypeStations(businessTypeId: string | undefined, seasons: readonly Season[]) {
  // Sends the name of the business type, or the id itself if the list doesn't contain it. Without
  // an id the value stays empty, which turns the load off below.
  const businessType = useAppSelector(
    ({ enums }) =>
      businessTypeId && (findBusinessType(enums.businessTypes, businessTypeId)?.name ?? businessTypeId),
  );
  const seasonKeys = seasons.map(({ key }) => key);
  const isNeeded = Boolean(businessType) && seasonKeys.length > 0;
  const load = useLoad(isNeeded ? { businessType, seasonKeys } : null, loadSeasons);
  return load.status === 'answered' ? load.answer : undefined;
}

/**
 * Holds everything the requests depend on, because `loadSeasons` lives outside the component and
 * sees only this.
 */
type SeasonsQuery = { businessType: string | undefined; seasonKeys: string[] };

/**
 * Requests all seasons at the same time and waits for the slowest. Each request yields a pair of
 * key and stations, from which the record is built.
 */
async function loadSeasons({ businessType, seasonKeys }: SeasonsQuery): Promise<StationsBySeason> {
  const load = async (season: string): Promise<[string, PremadeStation[]]> => {
    // Caught for each season, because one rejection would make `Promise.all` reject and lose the
    // other seasons too. A failed season is logged and counts as empty, so `["winter", []]` can
    // stand beside a filled one.
    try {
      const query = { season, businessType, limit: 20, page: 1 };
      return [season, await stationsApi.fetchPreMadeStations(query)];
    } catch (error) {
      logError(`Failed to fetch seasonal stations for "${season}"`, error);
      return [season, []];
    }
  };
  return Object.fromEntries(await Promise.all(seasonKeys.map(load)));
}

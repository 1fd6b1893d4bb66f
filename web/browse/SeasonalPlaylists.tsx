/*
 * Shows a row of playlists for the current seasons, optionally narrowed to a genre, a mood or a
 * business type. The playlists of each season come from the store; for a business type, a separate
 * search supplies the candidates and the store only helps to assign them to seasons.
 * `collectSeasonal` gets the filtered playlists season by season, and its result goes to the row.
 */
import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { findBusinessType } from '../core/enums/enumRules';
import type { PremadePlaylist } from '../core/playlists/playlistTypes';
import { useLoad } from '../core/requests/useLoad';
import { searchApi } from '../core/search/searchApi';
import { useAppSelector } from '../core/store/hooks';
import { useDelayContentBelow } from './delayedContent';
import { collectSeasonal, includesName } from './seasonalRules';
import { FailedSeasonalRow, SeasonalRow, selectSeasonalStatus, useSeasons } from './seasonalRow';

type SeasonalPlaylistsProps = {
  excludePlaylistIds?: ReadonlySet<string | undefined>;
  genreId?: string;
  moodId?: string;
  businessTypeId?: string;
  horizontalScroll?: boolean;
};

/**
 * One shared set, because a new default on each render would make the memo below compute again
 * every time.
 */
const NO_IDS: ReadonlySet<string> = new Set();

/** Pre-made playlists of the current seasons. */
export const SeasonalPlaylists = memo(function SeasonalPlaylists({
  excludePlaylistIds = NO_IDS,
  genreId,
  moodId,
  businessTypeId,
  horizontalScroll = true,
}: SeasonalPlaylistsProps) {
  const { t } = useTranslation('home');
  const mayHandle = useAppSelector(({ auth }) => auth.canHandlePreMadePlaylists);
  const seasons = useSeasons();
  const playlistsBySeason = useAppSelector(state => state.seasons.playlistsBySeason);
  // Users who may not handle these playlists pass no business type, so their filter stays `null`
  // unless the lookup finds a type.
  const forBusinessType = useBusinessTypePlaylists(mayHandle ? businessTypeId : undefined);
  const status = useAppSelector(state => selectSeasonalStatus(state, 'playlists'));
  // For a business type both sources count: the content below is delayed until the seasons and the
  // search have answered.
  useDelayContentBelow(mayHandle && (status === 'waiting' || (Boolean(businessTypeId) && !forBusinessType)));

  const { items, matching } = useMemo(() => {
    // The genre takes precedence: if both a genre and a mood are given, the mood is ignored.
    const passes = ({ id, metrics }: PremadePlaylist) => {
      if (excludePlaylistIds.has(id)) return false;
      if (genreId) return includesName(metrics.genres, genreId);
      return !moodId || includesName(metrics.moods, moodId);
    };
    return collectSeasonal(seasons, ({ key }) => {
      const ofSeason = playlistsBySeason[key] ?? [];
      if (!businessTypeId) return ofSeason.filter(passes);
      const ids = new Set(ofSeason.map(({ id }) => id));
      // A playlist belongs to the season if it names the season itself or if the store lists it
      // there. Until the search has answered, the season has no playlists.
      const found = forBusinessType?.filter(
        ({ id, seasons: keys }) => includesName(keys, key) || ids.has(id),
      );
      return found?.filter(passes) ?? [];
    });
  }, [seasons, playlistsBySeason, businessTypeId, forBusinessType, excludePlaylistIds, genreId, moodId]);

  const title = t('Seasonal playlists');
  if (!mayHandle) return null;
  // The retry row is only for the unfiltered list. A genre, mood or business type page goes on to
  // the normal row instead.
  if (status === 'failed' && !genreId && !moodId && !businessTypeId)
    return <FailedSeasonalRow title={title} />;
  return <SeasonalRow {...{ title, items, matching, horizontalScroll }} />;
});

/** Returns `undefined` until the playlists are loaded. */
function useBusinessTypePlaylists(businessTypeId: string | undefined) {
  const businessType = useAppSelector(({ enums }) => {
    const found = findBusinessType(enums.businessTypes, businessTypeId);
    // Prefers the key, then the name. An id that isn't found in the list is used as it is, so the
    // search doesn't have to wait for the list of business types.
    return (found && (found.key || found.name)) || businessTypeId;
  });
  const filter = businessType ? { limit: 50, businessType } : null;
  const load = useLoad(filter, searchApi.findPremadePlaylists);
  return load.status === 'answered' ? load.answer : undefined;
}

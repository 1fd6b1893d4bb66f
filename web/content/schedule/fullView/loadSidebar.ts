/*
 * Fetches the sidebar's pre-made stations and playlists and the music that a zone has played
 * lately. The requests run side by side, together with four that reload the library and aren't
 * part of the answer. The three lists of the answer fail separately: each one becomes empty if its
 * own request is rejected, and the others are kept.
 */
import { findBusinessType } from '../../../core/enums/enumRules';
import { fetchBusinessTypes } from '../../../core/enums/enumsOperations';
import { collectRecentlyPlayed, startOfDay } from '../../../core/home/recentlyPlayed';
import {
  fetchMyPlaylists,
  fetchMySchedules,
  fetchMySharedPlaylists,
  fetchMyStations,
} from '../../../core/library/libraryOperations';
import { logError } from '../../../core/log';
import { playerApi } from '../../../core/playback/playerApi';
import { playlistsApi } from '../../../core/playlists/playlistsApi';
import { stationsApi } from '../../../core/stations/stationsApi';
import type { AppThunk } from '../../../core/store/storeTypes';

const MAX_PREMADE = 20;
const MAX_EVENTS = 100;
const DAYS = 7;

export type SidebarQuestion = {
  /** The user's kind of business. */
  business?: string;
  withStations: boolean;
  withPlaylists: boolean;
  zoneId?: string;
};

/**
 * Looks in the store first, fetches the business types if the name isn't found there, and looks
 * once more. Undefined if it is still unknown.
 */
const findBusinessName =
  (business: string | undefined): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    // A function and not a value, because the second call must read the state after the fetch.
    const find = () => findBusinessType(getState().enums.businessTypes, business)?.name;
    if (!find()) await dispatch(fetchBusinessTypes());
    return find();
  };

/** Loads pre-made and recently played music, and reloads the library. What fails to load is left out. */
export const loadSidebar =
  ({ business, withStations, withPlaylists, zoneId }: SidebarQuestion): AppThunk<Promise<SidebarAnswer>> =>
  async dispatch => {
    // Without the right to pre-made stations or without a known business type, the list is empty
    // and no stations are requested.
    const loadStations = async () => {
      const businessType = withStations ? await dispatch(findBusinessName(business)) : undefined;
      return businessType ? stationsApi.fetchPreMadeStations({ businessType, limit: MAX_PREMADE }) : [];
    };
    const loadEvents = async (id: string) => {
      // Used for the range and for the collecting, so that both count from the same moment even
      // around midnight. The range ends one millisecond before tomorrow starts, so that it
      // includes the whole of today.
      const now = new Date();
      const events = await playerApi.fetchZoneEvents({
        zoneId: id,
        page: 1,
        limit: MAX_EVENTS,
        from: startOfDay(now, DAYS).toISOString(),
        to: new Date(startOfDay(now, -1).getTime() - 1).toISOString(),
      });
      return collectRecentlyPlayed(events, { limit: MAX_EVENTS, days: DAYS, now });
    };
    // Handles the rejection before `Promise.all` sees it, since one rejected promise would reject
    // the whole answer.
    const orNone = <T>(load: Promise<T[]>) =>
      load.catch((error: unknown) => {
        logError('Failed to load schedule fullscreen sidebar data', error);
        return [] as T[];
      });
    const [premadeStations, premadePlaylists, events] = await Promise.all([
      orNone(loadStations()),
      orNone(withPlaylists ? playlistsApi.fetchPreMadePlaylists({ page: 1, limit: MAX_PREMADE }) : noItems()),
      orNone(zoneId ? loadEvents(zoneId) : noItems()),
      dispatch(fetchMyStations()),
      dispatch(fetchMyPlaylists()),
      dispatch(fetchMySharedPlaylists()),
      dispatch(fetchMySchedules()),
    ]);
    return { premadeStations, premadePlaylists, events };
  };

type SidebarAnswer = {
  premadeStations: Awaited<ReturnType<typeof stationsApi.fetchPreMadeStations>>;
  premadePlaylists: Awaited<ReturnType<typeof playlistsApi.fetchPreMadePlaylists>>;
  events: Awaited<ReturnType<typeof playerApi.fetchZoneEvents>>;
};

/**
 * Async, because `orNone` expects a promise even where no request is needed.
 */
const noItems = async () => [];

/*
 * Loads what the genre, business type and tempo pages show, the rows for types chosen in a filter,
 * and the knowledge of which types have content. Page loaders read the user's rights and the enum
 * lists from the store, run their requests side by side through `loadContent`, and return a
 * `GenreContent` that the slice merges into its state. Failed parts mostly become empty lists, so
 * one failing request seldom costs the whole page. The thunks wrap these loaders with conditions
 * that read `openPage`, `loads` and the filtering ids, which the slice's pending handlers must
 * have set for repeated calls to be skipped.
 */
import { findBusinessType } from '../enums/enumRules';
import type { BusinessType } from '../enums/enumTypes';
import { playlistsApi } from '../playlists/playlistsApi';
import type { PremadePlaylist } from '../playlists/playlistTypes';
import { settleAll } from '../requests/settleAll';
import { searchApi } from '../search/searchApi';
import type { PremadeFilter } from '../search/searchTypes';
import { shuffleItems } from '../shuffleItems';
import { stationsApi } from '../stations/stationsApi';
import type { PremadeStation } from '../stations/stationTypes';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { RootState } from '../store/rootState';
import type { TrackQuery } from '../tracks/trackTypes';
import type { Availability, AvailabilityByName, GenreContent } from './genreTypes';

type Access = { getState: () => RootState };
/** The signal is aborted when the user leaves the page. */
type Load = Access & { signal: AbortSignal };

type Premades = { stations: PremadeStation[]; playlists: PremadePlaylist[] };

// Kinds that the user may not see aren't requested.

const findStations = async (filter: PremadeFilter, { getState, signal }: Load) =>
  getState().auth.canHandlePreMadeStations ? searchApi.findPremadeStations(filter, signal) : [];

const findPlaylists = async (filter: PremadeFilter, { getState, signal }: Load) =>
  getState().auth.canHandlePreMadePlaylists ? searchApi.findPremadePlaylists(filter, signal) : [];

/**
 * After this step a failed request looks like an empty result, so a caller that must tell them
 * apart has to look at the outcome's status, as `loadContent` does.
 */
const orNone = <T>(outcome: PromiseSettledResult<T[]>) =>
  outcome.status === 'fulfilled' ? outcome.value : [];

async function findPremades(filter: PremadeFilter, load: Load) {
  // Because failures are settled rather than thrown, a failing station search leaves the playlists
  // intact, and the other way round.
  const found = await Promise.allSettled([findStations(filter, load), findPlaylists(filter, load)]);
  return { stations: orNone(found[0]), playlists: orNone(found[1]) };
}

const NO_PREMADES: Premades = { stations: [], playlists: [] };

/** If some requests fail, the page shows the rest. Rejects if the tracks fail and there is nothing else to show. */
async function loadContent(tracks: TrackQuery, filter: PremadeFilter, load: Load, hasPlaylists = true) {
  // The pre-made outcomes land in `made` in the order of the array: stations first, then
  // playlists. A plain `[]` settles as fulfilled, so leaving the playlists out doesn't count as a
  // failure. `tracks` is spread last and may therefore override the defaults.
  const [songs, ...made] = await Promise.allSettled([
    playlistsApi.getRecommendations({ limit: 50, noArtistRepetition: true, ...tracks }, load.signal),
    findStations(filter, load),
    hasPlaylists ? findPlaylists(filter, load) : [],
  ]);
  const premades = { stations: orNone(made[0]), playlists: orNone(made[1]) };
  if (songs.status === 'fulfilled') {
    // Kinds the user may not see resolve to an empty list, so they aren't reported as missing;
    // only a rejected request is.
    const isWhole = made.every(({ status }) => status === 'fulfilled');
    return { ...premades, tracks: songs.value, missing: isWhole ? null : ('premades' as const) };
  }
  // With failed tracks and, say, 3 stations the page is still shown, marked as missing its tracks.
  // With 0 stations and 0 playlists the original reason is thrown, which rejects the thunk.
  if (premades.stations.length + premades.playlists.length === 0) throw songs.reason;
  return { ...premades, tracks: [], missing: 'tracks' as const };
}

/** The pre-made media of a business type, as rows of the page. */
const toRows = (id: string, { stations, playlists }: Premades) => ({
  stations: id && stations.length > 0 ? [{ id, stations }] : [],
  playlists: id && playlists.length > 0 ? [{ id, playlists }] : [],
});

/**
 * Renames the rows to the fields of `GenreContent`, where `stations` and `playlists` already stand
 * for the page's own items. An empty business type yields no rows.
 */
function toOwnRows(businessType: string, premades: Premades) {
  const { stations, playlists } = toRows(businessType, premades);
  return { businessTypeStations: stations, businessTypePlaylists: playlists };
}

async function loadGenre(genre: string, load: Load): Promise<GenreContent> {
  const { auth, enums } = load.getState();
  // Without a user or a business type this is an empty string, for which `toRows` returns no rows.
  const businessType = auth.user?.business_type ?? '';
  const ofGenre = { limit: 8, genres: [genre] };
  const isKnown = Boolean(findBusinessType(enums.businessTypes, businessType));
  // Only `loadContent` can reject for a failed request here. `findPremades` turns failures into
  // empty lists, so a failed search for the business type isn't reflected in `missing`.
  const [content, ofBusiness] = await Promise.all([
    loadContent({ genres: [genre], isRandom: true }, ofGenre, load),
    isKnown ? findPremades({ ...ofGenre, businessType }, load) : NO_PREMADES,
  ]);
  return { ...content, ...toOwnRows(businessType, ofBusiness) };
}

/** For pages that show stations of a single business type, and no playlists. */
async function loadForBusiness(type: string, tracks: TrackQuery, filter: PremadeFilter, load: Load) {
  const content = await loadContent(tracks, filter, load, false);
  // The order of the spreads matters: `NO_PREMADES` empties the general `stations` and
  // `playlists`, while `toOwnRows` still reads the stations from `content`. The same stations thus
  // appear once, as rows of the type.
  return { ...content, ...NO_PREMADES, ...toOwnRows(type, content) };
}

async function loadBusinessType(businessType: string, load: Load): Promise<GenreContent> {
  const record = findBusinessType(load.getState().enums.businessTypes, businessType);
  // An unknown business type gives an empty page with nothing marked as missing, rather than an
  // error, and sends no request.
  if (!record) return { tracks: [], missing: null, ...NO_PREMADES, ...toOwnRows('', NO_PREMADES) };
  const tracks = { genres: record.genres, isRandom: true };
  return loadForBusiness(record.name, tracks, { businessType, limit: 8 }, load);
}

type BpmRange = [min: number, max: number];

async function loadTempo(bpmRange: BpmRange, load: Load): Promise<GenreContent> {
  // `||` also turns an empty string into undefined, so the station query carries either a real
  // type or none.
  const businessType = load.getState().auth.user?.business_type || undefined;
  const stations = { limit: 30, bpmRange, businessType };
  const content = await loadForBusiness(businessType ?? '', { bpmRange }, stations, load);
  // Up to 50 tracks are requested by default; shuffling before the cut lets any of them be among
  // the 30 that stay.
  return { ...content, tracks: shuffleItems(content.tracks).slice(0, 30) };
}

// Each page has a name, so that it isn't requested again while it is loading.

export const genrePage = (genre: string) => `genre:${genre}`;
/**
 * The slice stores these names in `openPage` and the conditions below compare against them, so
 * both sides have to build them with the same functions. A range of 90 to 120 gives
 * "tempo:90-120".
 */
export const businessPage = (businessType: string) => `business:${businessType}`;
export const tempoPage = ([min, max]: BpmRange) => `tempo:${min}-${max}`;

const unlessLoading = <Arg>(pageOf: (arg: Arg) => string) => ({
  // Skips the fetch only if both hold: this very page is open and its load is still awaited. While
  // "genre:jazz" is loading, a second fetch of jazz is dropped, but one of rock goes ahead, and so
  // does jazz again once its load has ended.
  condition: (arg: Arg, { getState }: Access) => {
    const { openPage, loads } = getState().genre;
    return openPage !== pageOf(arg) || !loads.page?.awaited;
  },
});

/** Skips the refresh of a page that isn't open any more. */
const whileOpen = <Arg>(pageOf: (arg: Arg) => string) => ({
  condition: (arg: Arg, { getState }: Access) => getState().genre.openPage === pageOf(arg),
});

/**
 * Opening a page and refreshing it use the same loader. They differ in the condition and in the
 * slice's pending handler, which empties the page for a fetch but keeps its content for a refresh.
 */
export const fetchGenreTracks = createAppAsyncThunk(
  'genre/fetchGenreTracks',
  loadGenre,
  unlessLoading(genrePage),
);
export const refreshGenreTracks = createAppAsyncThunk(
  'genre/refreshGenreTracks',
  loadGenre,
  whileOpen(genrePage),
);
export const fetchBusinessTracks = createAppAsyncThunk(
  'genre/fetchBusinessTracks',
  loadBusinessType,
  unlessLoading(businessPage),
);
export const refreshBusinessTracks = createAppAsyncThunk(
  'genre/refreshBusinessTracks',
  loadBusinessType,
  whileOpen(businessPage),
);
/**
 * Tempo pages have no separate refresh thunk: fetching the open range again serves as one, since
 * the slice then keeps the content.
 */
export const fetchTracksByBpm = createAppAsyncThunk(
  'genre/fetchTracksByBpm',
  loadTempo,
  unlessLoading(tempoPage),
);

// Rows of the business types and sub-business types chosen in the page's filter.

const loadRows = async (businessType: string, genres: string[], load: Load) =>
  toRows(businessType, await findPremades({ limit: 8, genres, businessType }, load));

/**
 * An id stays in `filteringBusinessTypeIds` from the pending action until the rows arrive, fail or
 * are deselected. The condition runs before pending, so a first request doesn't block itself.
 */
const isTypeIdle = {
  condition: ({ businessTypeId }: { businessTypeId: string }, { getState }: Access) =>
    !getState().genre.filteringBusinessTypeIds.includes(businessTypeId),
};

export const fetchGenreBusinessTypeContent = createAppAsyncThunk(
  'genre/fetchGenreBusinessTypeContent',
  ({ genreId, businessTypeId }: { genreId: string; businessTypeId: string }, load) =>
    loadRows(businessTypeId, [genreId], load),
  isTypeIdle,
);

export const fetchMoodBusinessTypeContent = createAppAsyncThunk(
  'genre/fetchMoodBusinessTypeContent',
  async ({ businessTypeId }: { businessTypeId: string }, load) => {
    // This page has no genre of its own, so the genres of the chosen type are used. If the type is
    // unknown or has none, no request is sent and the thunk still succeeds, which leaves the type
    // selected without rows.
    const genres = findBusinessType(load.getState().enums.businessTypes, businessTypeId)?.genres;
    return genres?.length ? loadRows(businessTypeId, genres, load) : toRows('', NO_PREMADES);
  },
  isTypeIdle,
);

const findBusinessKey = ({ enums }: RootState, id: string) => {
  const type = findBusinessType(enums.businessTypes, id);
  // `||` passes over empty strings too: an empty key with the name "Bar" gives "Bar". An id that
  // isn't in the list is used as it is.
  return type?.key || type?.name || id;
};

export const fetchBusinessTypeSubBusinessTypeContent = createAppAsyncThunk(
  'genre/fetchBusinessTypeSubBusinessTypeContent',
  async (
    { businessTypeId, subBusinessTypeId: key }: { businessTypeId: string; subBusinessTypeId: string },
    load,
  ) => {
    const state = load.getState();
    // The argument may be an id or already a key. A matching id is translated to its key; anything
    // else is passed on unchanged.
    const subBusinessType = state.enums.subBusinessTypes.find(({ id }) => id === key)?.key ?? key;
    const query = { businessType: findBusinessKey(state, businessTypeId), subBusinessType };
    // The two searches settle independently, so rows of one kind can be shown when the other
    // fails.
    const found = await Promise.allSettled([
      stationsApi.fetchPreMadeStations({ ...query, limit: 50 }, load.signal),
      findPlaylists({ ...query, limit: 8 }, load),
    ]);
    const [stations, playlists] = [orNone(found[0]), orNone(found[1])];
    return {
      stations: stations.length > 0 ? [{ key, stations }] : [],
      playlists: playlists.length > 0 ? [{ key, playlists }] : [],
    };
  },
  {
    condition: ({ subBusinessTypeId }, { getState }) =>
      !getState().genre.filteringSubBusinessTypeIds.includes(subBusinessTypeId),
  },
);

// To find out which types have any content, a single item of each type is requested.

const NOT_AVAILABLE: Availability = { stations: false, playlists: false };

/**
 * One kind of content is enough. A name that hasn't been checked is undefined and counts as not
 * available.
 */
export const isAvailable = (availability: Availability | undefined) =>
  Boolean(availability?.stations || availability?.playlists);

type AvailabilityCheck = {
  names: readonly string[];
  /** How many types with content the page has room for. */
  wantedCount: number;
  /**
   * Results of earlier checks on the same page; these names aren't requested again.
   */
  known: AvailabilityByName | null;
  signal: AbortSignal;
};

/** Checks the names in order, until `wantedCount` of them have content. */
async function findAvailable(
  { names, wantedCount, known, signal }: AvailabilityCheck,
  probe: (name: string) => Promise<Availability>,
): Promise<AvailabilityByName> {
  // `known` belongs to the store, so the results are collected in a copy. Spreading null gives an
  // empty object.
  const found = { ...known };
  for (;;) {
    // Each round requests just as many unchecked names as are still wanted. With 3 wanted of a, b,
    // c, d, e, the first round checks a, b and c; if b is empty, the next checks only d. The loop
    // ends because every checked name gets an entry, even a failed one.
    const missing = wantedCount - names.filter(name => isAvailable(found[name])).length;
    // Without the lower bound, 3 available names with 2 wanted would give `slice(0, -1)` and check
    // nearly all the remaining names.
    const next = names.filter(name => !found[name]).slice(0, Math.max(0, missing));
    if (next.length === 0) return found;
    const outcomes = await settleAll(next, async name => {
      // Names whose turn comes after an abort are given up before a request is made.
      signal.throwIfAborted();
      return probe(name);
    });
    // An abort must not be recorded as "no content", which is what the loop below makes of a
    // rejected outcome.
    signal.throwIfAborted();
    for (const [at, outcome] of outcomes.entries())
      found[next[at] ?? ''] = outcome.status === 'fulfilled' ? outcome.value : NOT_AVAILABLE;
  }
}

type BusinessTypes = Pick<AvailabilityCheck, 'wantedCount'> & {
  businessTypes: readonly BusinessType[];
  genreId?: string;
};

export const fetchBusinessTypeAvailability = createAppAsyncThunk(
  'genre/fetchBusinessTypeAvailability',
  ({ businessTypes, genreId, wantedCount }: BusinessTypes, load) => {
    const known = load.getState().genre.businessTypeAvailability;
    // The map removes repeated names and keeps the order of the types. With a `genreId` every type
    // is checked for that genre alone, otherwise for its own genres.
    const genresOf = new Map(businessTypes.map(({ name, genres }) => [name, genreId ? [genreId] : genres]));
    const check = { names: [...genresOf.keys()], wantedCount, known, signal: load.signal };
    return findAvailable(check, async businessType => {
      const genres = genresOf.get(businessType);
      if (!genres?.length) return NOT_AVAILABLE;
      const { stations, playlists } = await findPremades({ limit: 1, genres, businessType }, load);
      return { stations: stations.length > 0, playlists: playlists.length > 0 };
    });
  },
);

type SubBusinessTypes = Pick<AvailabilityCheck, 'wantedCount'> & {
  businessTypeId: string;
  subBusinessTypeKeys: readonly string[];
};

export const fetchSubBusinessTypeAvailability = createAppAsyncThunk(
  'genre/fetchSubBusinessTypeAvailability',
  ({ businessTypeId, subBusinessTypeKeys, wantedCount }: SubBusinessTypes, { getState, signal }) => {
    const state = getState();
    const businessType = findBusinessKey(state, businessTypeId);
    const known = state.genre.subBusinessTypeAvailability;
    return findAvailable(
      { names: subBusinessTypeKeys, wantedCount, known, signal },
      async subBusinessType => {
        // Only stations are looked up for sub-business types, so without the right to see them the
        // answer is known without a request.
        if (!state.auth.canHandlePreMadeStations) return NOT_AVAILABLE;
        const query = { limit: 1, businessType, subBusinessType };
        const stations = await stationsApi.fetchPreMadeStations(query, signal);
        return { stations: stations.length > 0, playlists: false };
      },
    );
  },
);

import { createAppAsyncThunk } from '../createAppAsyncThunk';
import { findBusinessType } from '../enums/enumRules';
import type { BusinessType } from '../enums/enumTypes';
import { playlistsApi } from '../playlists/playlistsApi';
import type { RootState } from '../rootState';
import { searchApi } from '../search/searchApi';
import type { SearchQuery } from '../search/searchTypes';
import { shuffleItems } from '../shuffleItems';
import { stationsApi } from '../stations/stationsApi';
import type { TrackQuery } from '../tracks/trackTypes';
import type { Availability, AvailabilityByName, GenreContent } from './genreTypes';

type Access = { getState: () => RootState };

/** A page shows whatever part of its content could be loaded. */
const orNone = <T>(list: Promise<T[]>): Promise<T[]> => list.catch(() => []);

/** The same, for a page's content: without any part of it the page failed to load. */
async function loadParts<Parts extends readonly unknown[][]>(
  parts: readonly [...{ [At in keyof Parts]: Promise<Parts[At]> }],
): Promise<Parts> {
  const outcomes = await Promise.allSettled(parts);
  const [first] = outcomes;
  if (first?.status === 'rejected' && outcomes.every(({ status }) => status === 'rejected'))
    throw first.reason;
  return outcomes.map(each => (each.status === 'fulfilled' ? each.value : [])) as unknown as Parts;
}

type Filters = Omit<SearchQuery, 'q' | 'filters'>;

const askForStations = (query: Filters) =>
  searchApi
    .querySearch({ ...query, q: '', filters: 'preMadeStations' })
    .then(({ preMadeStations }) => preMadeStations);

const askForPlaylists = (query: Filters) =>
  searchApi
    .querySearch({ ...query, q: '', filters: 'preMadePlaylists' })
    .then(({ preMadePlaylists }) => preMadePlaylists);

const askForTracks = (query: TrackQuery) =>
  playlistsApi.getRecommendations({ limit: 50, noArtistRepetition: true, ...query });

const findStations = (query: Filters) => orNone(askForStations(query));
const findPlaylists = (query: Filters) => orNone(askForPlaylists(query));

const stationRows = <T>(id: string, stations: T[]) => (stations.length > 0 ? [{ id, stations }] : []);
const playlistRows = <T>(id: string, playlists: T[]) => (playlists.length > 0 ? [{ id, playlists }] : []);

const NO_CONTENT: GenreContent = {
  tracks: [],
  stations: [],
  playlists: [],
  businessTypeStations: [],
  businessTypePlaylists: [],
};

async function loadGenre(genre: string, { getState }: Access): Promise<GenreContent> {
  const { auth, enums } = getState();
  const businessType = auth.user?.business_type ?? '';
  const ofGenre = { limit: 8, genres: [genre] };
  const ofBusiness = { ...ofGenre, businessType };
  const isKnown = Boolean(findBusinessType(enums.businessTypes, businessType));
  const [[tracks, stations, playlists], businessStations, businessPlaylists] = await Promise.all([
    loadParts([
      askForTracks({ genres: [genre], isRandom: true }),
      askForStations(ofGenre),
      askForPlaylists(ofGenre),
    ]),
    isKnown ? findStations(ofBusiness) : [],
    isKnown ? findPlaylists(ofBusiness) : [],
  ]);
  return {
    tracks,
    stations,
    playlists,
    businessTypeStations: stationRows(businessType, businessStations),
    businessTypePlaylists: playlistRows(businessType, businessPlaylists),
  };
}

async function loadBusinessType(businessType: string, { getState }: Access): Promise<GenreContent> {
  const record = findBusinessType(getState().enums.businessTypes, businessType);
  if (!record) return NO_CONTENT;
  const [tracks, stations] = await loadParts([
    askForTracks({ genres: record.genres, isRandom: true }),
    askForStations({ businessType, limit: 8 }),
  ]);
  return { ...NO_CONTENT, tracks, businessTypeStations: stationRows(record.name, stations) };
}

type BpmRange = [min: number, max: number];

async function loadTempo(bpmRange: BpmRange, { getState }: Access): Promise<GenreContent> {
  const businessType = getState().auth.user?.business_type;
  const [tracks, stations] = await loadParts([
    askForTracks({ bpmRange }),
    askForStations({ limit: 30, bpmRange, businessType }),
  ]);
  return {
    ...NO_CONTENT,
    tracks: shuffleItems(tracks).slice(0, 30),
    businessTypeStations: stationRows(businessType ?? '', stations),
  };
}

// Names of the pages: a load is skipped only while the same page is being loaded.

export const genrePage = (genre: string) => `genre:${genre}`;
export const businessPage = (businessType: string) => `business:${businessType}`;
export const tempoPage = ([min, max]: BpmRange) => `tempo:${min}-${max}`;

const unlessLoading = <Arg>(pageOf: (arg: Arg) => string) => ({
  condition: (arg: Arg, { getState }: Access) => {
    const { openPage, loads } = getState().genre;
    return openPage !== pageOf(arg) || !loads.page?.awaited;
  },
});

/** A page that is no longer open is not refreshed. */
const whileOpen = <Arg>(pageOf: (arg: Arg) => string) => ({
  condition: (arg: Arg, { getState }: Access) => getState().genre.openPage === pageOf(arg),
});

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
export const fetchTracksByBpm = createAppAsyncThunk(
  'genre/fetchTracksByBpm',
  loadTempo,
  unlessLoading(tempoPage),
);

// Rows of the business types and sub-business types chosen in the page's filter.

async function loadRows(businessTypeId: string, genres: string[]) {
  const query = { limit: 8, genres, businessType: businessTypeId };
  const [stations, playlists] = await Promise.all([findStations(query), findPlaylists(query)]);
  return {
    stations: stationRows(businessTypeId, stations),
    playlists: playlistRows(businessTypeId, playlists),
  };
}

const isTypeIdle = {
  condition: ({ businessTypeId }: { businessTypeId: string }, { getState }: Access) =>
    !getState().genre.filteringBusinessTypeIds.includes(businessTypeId),
};

export const fetchGenreBusinessTypeContent = createAppAsyncThunk(
  'genre/fetchGenreBusinessTypeContent',
  ({ genreId, businessTypeId }: { genreId: string; businessTypeId: string }) =>
    loadRows(businessTypeId, [genreId]),
  isTypeIdle,
);

export const fetchMoodBusinessTypeContent = createAppAsyncThunk(
  'genre/fetchMoodBusinessTypeContent',
  async ({ businessTypeId }: { businessTypeId: string }, { getState }) => {
    const genres = findBusinessType(getState().enums.businessTypes, businessTypeId)?.genres;
    return genres?.length ? loadRows(businessTypeId, genres) : { stations: [], playlists: [] };
  },
  isTypeIdle,
);

const findBusinessKey = ({ enums }: RootState, id: string) => {
  const type = findBusinessType(enums.businessTypes, id);
  return type?.key || type?.name || id;
};

export const fetchBusinessTypeSubBusinessTypeContent = createAppAsyncThunk(
  'genre/fetchBusinessTypeSubBusinessTypeContent',
  async (
    { businessTypeId, subBusinessTypeId: key }: { businessTypeId: string; subBusinessTypeId: string },
    { getState },
  ) => {
    const state = getState();
    const subBusinessType = state.enums.subBusinessTypes.find(({ id }) => id === key)?.key ?? key;
    const query = { businessType: findBusinessKey(state, businessTypeId), subBusinessType };
    const [stations, playlists] = await Promise.all([
      orNone(stationsApi.fetchPreMadeStations({ ...query, limit: 50 })),
      findPlaylists({ ...query, limit: 8 }),
    ]);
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

// Whether there is anything to show at all: one item is asked for.

const isAny = async (list: Promise<unknown[]>) => (await list).length > 0;

async function joinAvailability(names: string[], probe: (name: string, at: number) => Promise<Availability>) {
  const found = await Promise.all(names.map(async (name, at) => [name, await probe(name, at)] as const));
  return Object.fromEntries(found) satisfies AvailabilityByName;
}

export const fetchBusinessTypeAvailability = createAppAsyncThunk(
  'genre/fetchBusinessTypeAvailability',
  ({ businessTypes, genreId }: { businessTypes: BusinessType[]; genreId?: string }, { getState }) => {
    const { canHandlePreMadeStations, canHandlePreMadePlaylists } = getState().auth;
    const names = businessTypes.map(({ name }) => name);
    return joinAvailability(names, async (businessType, at) => {
      const genres = genreId ? [genreId] : businessTypes[at]?.genres;
      if (!genres?.length) return { stations: false, playlists: false };
      const query = { limit: 1, genres, businessType };
      const [stations, playlists] = await Promise.all([
        canHandlePreMadeStations && isAny(findStations(query)),
        canHandlePreMadePlaylists && isAny(findPlaylists(query)),
      ]);
      return { stations, playlists };
    });
  },
);

export const fetchSubBusinessTypeAvailability = createAppAsyncThunk(
  'genre/fetchSubBusinessTypeAvailability',
  (
    { businessTypeId, subBusinessTypeKeys }: { businessTypeId: string; subBusinessTypeKeys: string[] },
    { getState },
  ) => {
    const state = getState();
    const businessType = findBusinessKey(state, businessTypeId);
    return joinAvailability(subBusinessTypeKeys, async subBusinessType => {
      const query = { limit: 1, businessType, subBusinessType };
      const stations =
        state.auth.canHandlePreMadeStations && (await isAny(orNone(stationsApi.fetchPreMadeStations(query))));
      return { stations, playlists: false };
    });
  },
);

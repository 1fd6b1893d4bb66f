/*
 * Searches tracks, stations and playlists, and lists the pre-made items and the fixed choices that
 * clients filter by. Text search runs through wordsOf, which splits the wanted text, and matches,
 * which looks for the words. The search route fills five lists, each filtered and paged by the
 * inner function part. Its lists of pre-made items come from the same functions as the pre-made
 * routes, so filters such as the season work in both.
 */
import { libraryOf } from '../library';
import {
  readNumber,
  findOr404,
  pageOf,
  type SignedInRequest,
  type OpenRequest,
  type Routes,
} from '../http/request';
import {
  measure,
  omit,
  showPlaylist,
  showPremadePlaylist,
  showStation,
  tracksById,
  withBothIds,
} from '../present';
import type { BusinessType, OutsideTitle, Station, Track } from '../records';
import type { StoredPlaylist, World } from '../world';

/** Returns the `name` of a business type, which may also be given by its `oldName` or `key`. */
function businessNames({ businessTypes }: World, wanted: string | null) {
  // Undefined means that no business type was asked for, which callers take as no filter.
  if (!wanted) return undefined;
  const names = ({ name, oldName, key }: BusinessType) => [name, oldName, key];
  // An unknown value is returned as it is, so filtering by it does not turn into no filter.
  return businessTypes.find(type => names(type).includes(wanted))?.name ?? wanted;
}

/**
 * Each word may appear anywhere, in any order and inside longer words: "love jazz" fits the title
 * "Lovely Day" with the genre "Jazz". The words must already be lower case. No words at all match
 * everything.
 */
const matches = (words: string[], ...texts: string[]) => {
  const all = texts.join(' ').toLowerCase();
  return words.every(word => all.includes(word));
};
/**
 * The filter removes the empty pieces that split leaves for an empty text or for spaces at the
 * ends, so an empty text gives an empty list.
 */
const wordsOf = (text: string) => text.toLowerCase().split(/\s+/).filter(Boolean);

/** Finds tracks of the catalogue and, unless the text is empty, of other catalogues. The best matches come first. */
export function findTitles(world: World, wanted: string): (Track | OutsideTitle)[] {
  const words = wordsOf(wanted);
  const fits = ({ title, artistName, genres }: Track | OutsideTitle) =>
    matches(words, title, artistName, ...genres);
  const found = [...world.tracks.values()].filter(fits);
  // Without words everything fits, so this returns the whole catalogue in its stored order.
  if (!words.length) return found;
  const outside = [...world.outsideTitles.values()].filter(fits);
  const start = wanted.trim().toLowerCase();
  // Best means that the title begins with the whole text, not just with one of its words. For
  // "blue", "Blue Sky" comes before "Deep Blue".
  const isBest = ({ title }: Track | OutsideTitle) => title.toLowerCase().startsWith(start);
  const all = [...found, ...outside];
  // Two filters split the list without reordering either part, so catalogue tracks stay ahead of
  // outside titles within each.
  return [...all.filter(isBest), ...all.filter(title => !isBest(title))];
}

/**
 * The lowest and the highest tempo, in this order.
 */
type Tempo = readonly [number, number];

function search(request: SignedInRequest) {
  const { world, query } = request;
  const wanted = query.get('q') ?? '';
  const words = wordsOf(wanted);
  // Accepts commas and bars and drops a plural "s", so "Tracks|stations" becomes "track" and
  // "station".
  const kinds = (query.get('filters') ?? '')
    .split(/[,|]/)
    .map(kind => kind.trim().toLowerCase().replace(/s$/, ''))
    .filter(Boolean);
  const genres = query.getAll('genres[]');
  // The first value is the lower limit and the second the upper one. If only one is given, there
  // is no upper limit.
  const [slowest = 0, fastest = Infinity] = query.getAll('bpmRange[]').map(Number);
  const [offset, limit] = [readNumber(query, 'offset', 0), readNumber(query, 'limit', 20)];

  // Tempo ranges only need to overlap: an item from 90 to 120 fits a search from 110 to 130. One
  // shared genre is enough, but it has to be spelled the same, unlike the words, which ignore
  // case.
  const fits = (item: { name: string; description: string }, itemGenres: string[], [low, high]: Tempo) =>
    matches(words, item.name, item.description, ...itemGenres) &&
    (!genres.length || itemGenres.some(genre => genres.includes(genre))) &&
    high >= slowest &&
    low <= fastest;
  /**
   * Returns one list of the response, which is empty if the request only asks for other lists. Stops searching when the
   * requested page is full.
   */
  const part = <T>(names: string[], find: () => T[], isWanted: (item: T) => boolean): T[] => {
    const found: T[] = [];
    // Without filters every list is wanted. Names are compared whole, so "station" does not bring
    // in pre-made stations. Because find is a function, an unwanted list is never even collected.
    if (kinds.length && !names.some(name => kinds.includes(name))) return found;
    for (const item of find()) {
      // Counts the skipped items as well: offset 20 and limit 20 collect 40 matches, of which the
      // slice returns the last 20.
      if (found.length === offset + limit) break;
      if (isWanted(item)) found.push(item);
    }
    return found.slice(offset);
  };
  const fitsStation = (station: Pick<Station, 'name' | 'description' | 'genres' | 'bpmRange'>) =>
    fits(station, station.genres, station.bpmRange);
  const fitsPlaylist = (playlist: Pick<StoredPlaylist, 'name' | 'description' | 'tracks'>) => {
    // A playlist has no tempo range or genres to compare directly, so they are worked out from its
    // tracks for each search.
    const { genres, minBPM, maxBPM } = measure(world, playlist.tracks);
    return fits(playlist, genres, [minBPM, maxBPM]);
  };

  // Titles are tested only for tempo and genre, since findTitles has already matched the words.
  // Items are prepared for display after paging, so this is done just for those returned.
  return {
    titles: part(
      ['title', 'track'],
      () => findTitles(world, wanted),
      title =>
        title.bpm >= slowest &&
        title.bpm <= fastest &&
        (!genres.length || title.genres.some(genre => genres.includes(genre))),
    ),
    stations: part(['station'], () => libraryOf(world, request, 'station', world.stations), fitsStation).map(
      station => showStation(request, station),
    ),
    playlists: part(
      ['playlist'],
      () => libraryOf(world, request, 'playlist', world.playlists),
      fitsPlaylist,
    ).map(playlist => showPlaylist(world, playlist)),
    preMadeStations: part(['premadestation'], () => premadeStations(request), fitsStation),
    preMadePlaylists: part(['premadeplaylist'], () => premadePlaylists(request), fitsPlaylist).map(playlist =>
      showPremadePlaylist(world, playlist),
    ),
  };
}

/**
 * What pre-made stations and playlists have in common, so that one filter serves both.
 */
interface Premade {
  businessType?: string;
  subBusinessType?: string;
  seasons: string[];
}

/** Filters pre-made items by the query's business type, sub business type and season, newest first. */
function premade<T extends Premade>({ world, query }: OpenRequest, items: Iterable<T>): T[] {
  // The type in the query and that of each item both go through businessNames, so an old name on
  // one side still meets the current name on the other.
  const business = businessNames(world, query.get('businessType'));
  const sub = query.get('subBusinessType');
  const season = query.get('season');
  // The items are stored oldest first, as the reversal at the end relies on that order.
  return [...items]
    .filter(
      item =>
        (!business || businessNames(world, item.businessType ?? '') === business) &&
        (!sub || item.subBusinessType === sub) &&
        (!season || item.seasons.includes(season)),
    )
    .toReversed();
}
const premadeStations = (request: OpenRequest) => premade(request, request.world.premadeStations.values());
const premadePlaylists = (request: OpenRequest) => premade(request, request.world.premadePlaylists.values());

export const searchRoutes: Routes = {
  'GET /search': search,

  'GET /pre-mades/stations': request => pageOf(request.query, premadeStations(request)),
  'GET /pre-mades/stations/:id': ({ world, param }) =>
    findOr404(world.premadeStations, param('id'), 'pre-made station'),
  'GET /pre-mades/playlists': request =>
    pageOf(request.query, premadePlaylists(request)).map(playlist =>
      showPremadePlaylist(request.world, playlist),
    ),
  'GET /pre-mades/playlists/:id': ({ world, param }) => {
    const playlist = findOr404(world.premadePlaylists, param('id'), 'pre-made playlist');
    // The tracks come after the spread, so the full tracks take the place of any value of that
    // name.
    return { ...showPremadePlaylist(world, playlist), tracks: tracksById(world, playlist.tracks) };
  },

  'GET /enums/mood': ({ world }) => world.moods,
  'GET /enums/genreV2': ({ world }) => world.genres,
  'GET /enums/businessTypesv2': ({ world }) => world.businessTypes,
  'GET /enums/seasons/current': ({ world }) => world.seasons,
  'GET /sub-business-types': ({ world, query }) => {
    // With no business type in the query, the sub types of all businesses are returned.
    const business = businessNames(world, query.get('businessType'));
    return world.subBusinessTypes
      .filter(type => !business || type.businessType === business)
      .map(type => withBothIds(omit(type, 'businessType')));
  },
};

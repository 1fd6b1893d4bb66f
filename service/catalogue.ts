/*
 * Fills the world with generated content: tracks, titles of other music services, and pre-made
 * stations and playlists. Text lists with headings are parsed into records, and the dice supply
 * the details that the lists leave open. Each playable track is also indexed by genre in
 * `seeds.tracksByGenre`, from which `pickTracks` fills playlists. Tracks therefore have to be
 * added before anything that picks from them. Covers are chosen by a hash of the artist or by
 * counting the uses of a drawing.
 */
import { MOODS } from './data/kinds';
import { PLAYLIST_LIST, STATION_LIST } from './data/premadeList';
import { OUTSIDE_LIST, TRACK_LIST } from './data/trackList';
import { makeArtist, makeTitle } from './data/words';
import { coverColor, DRAWINGS } from './pictures';
import { hashText } from './random';
import type { Id, OutsideTitle, PremadeStation, TargetGroup, Track } from './records';
import type { Seeds } from './seeds/start';
import { FILES_ORIGIN } from './world';

type Tempo = [slowest: number, fastest: number];

/**
 * The words of a heading line: the main genre, the tempo range and further genres that its tracks
 * also get.
 */
interface Heading {
  genre: string;
  tempo: Tempo;
  also: string[];
}

/**
 * The keys are marks in the track lists. The marks "i" (instrumental), "e" (explicit) and "x" (no
 * ISRC) must not become language keys.
 */
const LANGUAGES: Record<string, string> = { fr: 'french', de: 'german', it: 'italian', la: 'latino' };
/**
 * Tracks with one of these main genres get the style "alternative"; the style of others is drawn.
 */
const ALTERNATIVE = ['indie-groove', 'electronic', 'downtempo', 'folk', 'world', 'jazz-beats'];

/**
 * Adds at least `count` playable tracks, the pre-made stations and playlists, and some tracks of other music services,
 * which only the search returns.
 */
export function addCatalogue(seeds: Seeds, count: number) {
  const headings: Heading[] = [];
  for (const [heading, [title = '', artistName = '', marks = '']] of readTracks(TRACK_LIST)) {
    // Each line has its own heading object, so genres are compared, not objects. Keeping one
    // heading per run of lines gives a genre with many listed tracks no extra weight in the draw
    // below.
    if (headings.at(-1)?.genre !== heading.genre) headings.push(heading);
    addTrack(seeds, heading, title, artistName, marks.split(' '));
  }
  // The listed tracks count too, so a list longer than `count` is still added completely.
  while (seeds.world.tracks.size < count) {
    const heading = seeds.dice.pick(headings);
    // About a quarter become instrumental and 6% explicit. An empty mark has no effect.
    const marks = [seeds.dice.next() < 0.25 ? 'i' : '', seeds.dice.next() < 0.06 ? 'e' : ''];
    addTrack(seeds, heading, makeTitle(seeds.dice), makeArtist(seeds.dice), marks);
  }
  for (const [heading, [title = '', artistName = '', marks = '']] of readTracks(OUTSIDE_LIST)) {
    addOutsideTitle(seeds, heading, title, artistName, marks.split(' '));
  }
  // This has to come last, because playlists pick from the tracks added above.
  addPremades(seeds);
}

function readTracks(list: string): [Heading, string[]][] {
  return readList(list).map(([heading, fields]) => {
    // "folk 80-110 world" gives the genre "folk", the tempo 80 to 110 and the further genre
    // "world".
    const [genre = '', tempo = '', ...also] = heading.split(' ');
    return [{ genre, tempo: readTempo(tempo), also }, fields];
  });
}

/** Reads the lines of a list, each with the heading above it. */
function readList(list: string): [heading: string, fields: string[]][] {
  let heading = '';
  return list.split('\n').flatMap((line): [string, string[]][] => {
    // The heading applies to all following lines until the next one.
    if (line.startsWith('# ')) heading = line.slice(2);
    // The separator includes its spaces, so a slash without them stays part of a field. Lines
    // without a separator, such as blank ones, give no entry.
    return line.includes(' / ') ? [[heading, line.split(' / ')]] : [];
  });
}

const readTempo = (text: string): Tempo => {
  const [slowest = 0, fastest = 0] = text.split('-').map(Number);
  return [slowest, fastest];
};

function describeTrack(
  { dice }: Seeds,
  heading: Heading,
  title: string,
  artistName: string,
  marks: string[],
) {
  const { genre, tempo, also } = heading;
  const isExplicit = marks.includes('e');
  const isInstrumental = marks.includes('i');
  // The first mark that is a language wins: "i fr" gives French. Without one, the track is
  // English.
  const language = marks.map(mark => LANGUAGES[mark]).find(name => name) ?? 'english';
  const tags = [...(isExplicit ? ['explicit'] : []), ...(isInstrumental ? ['instrumental'] : [])];
  // Properties are evaluated from top to bottom, so moving one that uses the dice changes which
  // draw each gets. Instrumental tracks have no language, and "mainstream" is listed twice to make
  // it twice as likely as "trendy".
  return {
    title,
    artistName,
    duration: dice.between(62, 238),
    bpm: dice.between(...tempo),
    coverImage: coverOfArtist(artistName, dice.between(0, 1)),
    genres: [genre, ...also],
    genreTags: [genre, ...also, ...tags],
    languages: isInstrumental ? [] : [language],
    styles: [ALTERNATIVE.includes(genre) ? 'alternative' : dice.pick(['mainstream', 'mainstream', 'trendy'])],
    releaseYear: genre === 'oldies' ? dice.between(1957, 1974) : dice.between(2003, 2024),
    isExplicit,
    isInstrumental,
    isCertified: true,
  };
}

function addTrack(seeds: Seeds, heading: Heading, title: string, artistName: string, marks: string[]) {
  const { _id, id } = seeds.newRecord();
  const described = describeTrack(seeds, heading, title, artistName, marks);
  // The number of tracks so far serves as a running number, so the code has to be made before the
  // track is added.
  const isrc = makeIsrc('QZORV', described.releaseYear, seeds.world.tracks.size);
  // With the mark "x", the track has no `isrc` key at all, because spreading `false` adds nothing.
  const track: Track = {
    _id,
    id,
    ...described,
    file: `${FILES_ORIGIN}/audio/${id}.wav`,
    source: 'internal',
    ...(!marks.includes('x') && { isrc }),
  };
  seeds.world.tracks.set(id, track);
  // The track is listed under its main genre and the further ones. The lists hold the same object
  // as `world.tracks`, not a copy.
  for (const genre of track.genres) {
    const others = seeds.tracksByGenre.get(genre);
    if (others) others.push(track);
    else seeds.tracksByGenre.set(genre, [track]);
  }
}

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

/**
 * These titles don't get into `tracksByGenre`, so playlists never pick them. Their ISRCs start
 * differently, so they can't equal those of playable tracks, although both count from 1.
 */
function addOutsideTitle(seeds: Seeds, heading: Heading, title: string, artistName: string, marks: string[]) {
  const id = Array.from({ length: 22 }, () => seeds.dice.pick([...LETTERS])).join('');
  const described = describeTrack(seeds, heading, title, artistName, marks);
  const isrc = makeIsrc('QZOUT', described.releaseYear, seeds.world.outsideTitles.size);
  const outside: OutsideTitle = { _id: id, id, ...described, source: 'spotify', isrc };
  seeds.world.outsideTitles.set(id, outside);
}

/**
 * The year 2019 and the number 41 give "QZORV1900042": the start, two digits of the year and five
 * of the number plus one. Padding doesn't shorten, so a number above 99,999 would make the code
 * too long.
 */
const makeIsrc = (start: string, year: number, number: number) =>
  `${start}${String(year % 100).padStart(2, '0')}${String(number + 1).padStart(5, '0')}`;

/** Each artist has two albums with different covers. */
function coverOfArtist(artist: string, record: number): string {
  const hash = hashText(`${artist} ${record}`);
  // The tint comes from the upper bits of the hash, so it isn't tied to the remainder that chooses
  // the drawing.
  return coverAddress(DRAWINGS[hash % DRAWINGS.length] ?? '', hash >>> 16);
}

/** Drawings of real things can only have these tints: there are no purple leaves. Other drawings can have any. */
const TINTS: Record<string, number[]> = {
  cups: [0, 1, 2, 8],
  leaves: [0, 2, 3],
  market: [0, 1, 2],
  bar: [0, 1, 2, 8],
};
/**
 * The number may exceed the count of tints, since it wraps around: for "leaves", 7 % 3 is 1, which
 * gives tint 2 and the name "leaves-2". It must not be negative.
 */
export function coverAddress(drawing: string, number: number): string {
  const tints = TINTS[drawing] ?? [0, 1, 2, 3, 4, 5, 6, 7, 8];
  return `${FILES_ORIGIN}/covers/${drawing}-${tints[number % tints.length]}`;
}

export const coverLook = (coverImage: string) => ({
  coverImage,
  coverColor: coverColor(coverImage.slice(coverImage.lastIndexOf('/') + 1)),
  // The page shows the name below the cover only if this is true. Generated covers contain the name, but these drawings
  // don't.
  hasCustomCover: true,
});

/**
 * All pre-made stations share this object, so changing it through one station would change it for
 * all.
 */
export const EVERYONE: TargetGroup = {
  ageGroup: [],
  gender: 'manWoman',
  styles: ['mainstream', 'trendy', 'alternative'],
};
export const EVERY_LANGUAGE = ['english', ...Object.values(LANGUAGES)];

/** Widens the range to whole moods, because users choose a station's tempo by mood. */
function widenToMoods([slowest, fastest]: Tempo): Tempo {
  const ends = MOODS.flatMap(({ bpmRange }) => bpmRange);
  // If moods ended at 60, 90 and 120, the range 95 to 110 would become 90 to 120. A fastest tempo
  // above all moods falls back to the highest end. The slowest has no such fallback, so it must
  // not lie below the lowest end.
  return [
    Math.max(...ends.filter(end => end <= slowest)),
    Math.min(...ends.filter(end => end >= fastest), Math.max(...ends)),
  ];
}

function addPremades(seeds: Seeds) {
  const { world, newRecord } = seeds;
  for (const line of readPremades(STATION_LIST)) {
    const { _id, id, createdAt } = newRecord();
    const station: PremadeStation = {
      _id,
      id,
      ...line.common,
      ...(line.details.at && { area: line.details.at }),
      ...(line.details.when && { timing: line.details.when }),
      targetGroup: EVERYONE,
      bpmRange: widenToMoods(line.tempo),
      genres: line.genres,
      languages: line.details.lang ? [line.details.lang] : EVERY_LANGUAGE,
      instrumentalOnly: 'instrumental' in line.details,
      isSeasonal: line.common.seasons.length > 0,
      userCreated: false,
      createdAt,
      updatedAt: createdAt,
    };
    world.premadeStations.set(id, station);
  }
  for (const line of readPremades(PLAYLIST_LIST)) {
    const { _id, id } = newRecord();
    // The tracks are picked once, here, within the line's exact tempo; only stations get the
    // widened range. A playlist gets 18 to 44 tracks, or fewer if not enough fit.
    world.premadePlaylists.set(id, {
      _id,
      id,
      ...line.common,
      shuffle: false,
      tracks: pickTracks(seeds, line.genres, line.tempo, seeds.dice.between(18, 44)),
      metrics: { duration: 0, genres: [], moods: [], minBPM: 0, maxBPM: 0 }, // calculated for each response
      __v: 0,
    });
  }
}

/** The first items of each business type are created last, because lists show the newest first. */
function readPremades(list: string) {
  const places = new Map<string, number>();
  const uses = new Map<string, number>();
  // Returns how often the key came before: 0 the first time, then 1, 2 and so on.
  const count = (counts: Map<string, number>, key: string) => {
    const number = counts.get(key) ?? 0;
    counts.set(key, number + 1);
    return number;
  };
  // The lines A1, A2, B1 get the places 0, 1, 0. Sorting gives A1, B1, A2, and reversing at the
  // end gives A2, B1, A1, so A1 is created last. Drawings are counted between these two steps, so
  // the items shown first get a drawing's first tints.
  return readList(list)
    .map(([businessType, fields]) => ({ businessType, fields, place: count(places, businessType) }))
    .sort((a, b) => a.place - b.place)
    .map(({ businessType, fields }) => {
      const [name = '', description = '', genres = '', tempo = '', drawing = '', more = ''] = fields;
      // "season=winter, instrumental" gives a season and a key "instrumental" whose value is
      // undefined. Such a bare word can therefore only be tested with `in`.
      const details: Record<string, string | undefined> = Object.fromEntries(
        more.split(', ').map(detail => detail.split('=')),
      );
      return {
        details,
        genres: genres.split(' '),
        tempo: readTempo(tempo),
        common: {
          name,
          description,
          ...coverLook(coverAddress(drawing, count(uses, drawing))),
          businessType,
          ...(details.sub && { subBusinessType: details.sub }),
          seasons: details.season?.split(' ') ?? [],
          createdBy: 'Orvalia',
        },
      };
    })
    .reverse();
}

/** Returns matching tracks in random order. If possible, an artist doesn't follow themselves. */
export function pickTracks(seeds: Seeds, genres: string[], [slowest, fastest]: Tempo, count: number): Id[] {
  // The set keeps a track that is in several of the genres from being picked twice.
  const ofGenres = new Set(genres.flatMap(genre => seeds.tracksByGenre.get(genre) ?? []));
  // Sorting by id makes the input of the draw independent of the order of the genres.
  const fitting = [...ofGenres]
    .filter(({ bpm }) => bpm >= slowest && bpm <= fastest)
    .sort((a, b) => (a.id < b.id ? -1 : 1));
  const rest = seeds.dice.sample(fitting, count);
  const chosen: Track[] = [];
  while (rest.length) {
    // Takes the nearest track by another artist: A1, A2, B1 becomes A1, B1, A2. If only the same
    // artist is left, the index is -1, and `Math.max` takes the first track, so the loop still
    // ends.
    const next = rest.findIndex(track => track.artistName !== chosen.at(-1)?.artistName);
    chosen.push(...rest.splice(Math.max(0, next), 1));
  }
  return chosen.map(track => track.id);
}

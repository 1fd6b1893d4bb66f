import type { SearchTitle, Served, ServedTrack, Track } from './trackTypes';

/** Tags may raise a flag of the service, never lower it. */
function readFlags({ isExplicit, isInstrumental, title }: ServedTrack, tags: string[]) {
  return {
    isExplicit: isExplicit === true || tags.includes('explicit'),
    isInstrumental:
      isInstrumental === true ||
      tags.includes('instrumental') ||
      Boolean(title?.toLowerCase().includes('instrumental')),
  };
}

/** Tracks of playlists and samples of the catalogue. */
export function normalizeTrack(served: ServedTrack): Track {
  const id = served._id || served.id || '';
  const genreTags = served.genreTags ?? served.genres ?? [];
  const { isExplicit, isInstrumental } = readFlags(served, genreTags);
  return {
    // A second spread would make a list of thousands take five times as long.
    ...served,
    isExplicit,
    isInstrumental,
    _id: id,
    id,
    type: 'TRACK',
    title: served.title ?? '',
    artistName: served.artistName ?? '',
    duration: served.duration ?? 0,
    bpm: served.bpm ?? 0,
    coverImage: served.coverImage ?? '',
    file: served.file ?? '',
    url: '',
    genres: served.genres ?? [],
    genreTags,
    languages: served.languages ?? [],
    releaseYear: served.releaseYear ?? 0,
    styles: served.styles ?? [],
    source: served.source ?? 'internal',
    isCertified: served.isCertified ?? false,
    isrc: served.isrc ?? undefined,
  };
}

/** Search results name artist and tags in either of two ways, and carry no sound. */
export function normalizeSearchTitle(served: Served<SearchTitle>): SearchTitle {
  const track = normalizeTrack({
    ...served,
    artistName: served.artistName || served.artist,
    genreTags: served.genreTags ?? served.genresTags,
  });
  return {
    ...track,
    artist: served.artist || track.artistName,
    genresTags: served.genresTags ?? track.genreTags,
    isExplicit: served.isExplicit ?? false,
    file: '',
  };
}

/** Tracks of a pre-made playlist are for looking at: only what a row shows is kept. */
export function normalizePremadeTrack(served: ServedTrack): Track {
  const { _id, id, title, artistName, coverImage, duration, bpm, releaseYear, genreTags } = served;
  return {
    ...normalizeTrack({
      _id,
      id,
      title,
      artistName,
      coverImage,
      duration,
      bpm,
      releaseYear,
      genreTags: genreTags ?? [],
    }),
    isExplicit: served.isExplicit ?? false,
    isInstrumental: served.isInstrumental ?? false,
  };
}

/** One track asked for by its id comes complete, with its addresses. */
export const readSingleTrack = (served: Track): Track => ({
  ...served,
  ...readFlags(served, served.genreTags ?? []),
  type: 'TRACK',
});

/** Liked and banned tracks: as they come, but addresses are asked for when a track is played. */
export const readMarkedTrack = (served: Track): Track => ({ ...served, type: 'TRACK', file: '', url: '' });

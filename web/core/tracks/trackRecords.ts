import type { SearchTitle, Served, ServedTrack, Track } from './trackTypes';

/** Tags can set these flags, but not clear them. */
function readFlags({ isExplicit, isInstrumental, title }: ServedTrack, tags: string[]) {
  return {
    isExplicit: isExplicit === true || tags.includes('explicit'),
    isInstrumental:
      isInstrumental === true ||
      tags.includes('instrumental') ||
      Boolean(title?.toLowerCase().includes('instrumental')),
  };
}

export function normalizeTrack(served: ServedTrack): Track {
  const id = served._id || served.id || '';
  const genreTags = served.genreTags ?? served.genres ?? [];
  const { isExplicit, isInstrumental } = readFlags(served, genreTags);
  return {
    // Only one spread: with a second one, a list of thousands of tracks would take five times as long.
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

/** Search results use one of two names for artist and tags, and have no audio URL. */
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

/** Keeps only the fields that rows show: the page needs no others for the tracks of a pre-made playlist. */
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

/** `GET /track/:id` also returns the URL of the sound, so all fields are kept. */
export const readSingleTrack = (served: Track): Track => ({
  ...served,
  ...readFlags(served, served.genreTags ?? []),
  type: 'TRACK',
});

/** Liked and banned tracks are stored without URLs: the player requests one when it needs it. */
export const readMarkedTrack = (served: Track): Track => ({ ...served, type: 'TRACK', file: '', url: '' });

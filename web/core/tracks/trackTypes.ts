/** The kind of an item, in lists that contain several kinds. */
export type MediaTypeTag =
  | 'TRACK'
  | 'STATION'
  | 'PREMADE-STATION'
  | 'PLAYLIST'
  | 'PREMADE_PLAYLIST'
  | 'SCHEDULE'
  | 'GENRE'
  | 'MOOD'
  | 'BUSINESS_TYPE';

/** "internal" is our own catalogue. Other values are names of other catalogues, such as "spotify". */
export type TrackSource = string;

/** Fields that this page sets, not the service. */
type PageNotes = {
  isLiked?: boolean;
  isBanned?: boolean;
  /** Set while the track plays as a preview. */
  isPreview?: boolean;
  previewSource?: 'licensing' | 'catalogue';
  previewFallbackFile?: string;
  /** URL of the downloaded sound. */
  localFile?: string;
};

export type Track = PageNotes & {
  _id: string;
  id: string;
  type: 'TRACK';
  title: string;
  artistName: string;
  /** Seconds. */
  duration: number;
  bpm: number;
  coverImage: string;
  file: string;
  /** Empty in lists: the player requests a URL when it needs one. */
  url: string;
  genres: string[];
  genreTags: string[];
  languages: string[];
  releaseYear: number;
  styles: string[];
  isExplicit: boolean;
  isInstrumental: boolean;
  source: TrackSource;
  isCertified: boolean;
  isrc?: string;
};

/** A record as the service may send it: any field missing or null. */
export type Served<T> = { [K in keyof T]?: T[K] | null };

export type ServedTrack = Served<Omit<Track, keyof PageNotes>>;

/** Search results contain artist and tags under two names each, because both names are in use. */
export type SearchTitle = Track & { artist: string; genresTags: string[] };

export type TrackPreview = { isrc: string; url: string; available_preview: boolean };

/** If `localPermission` is false, the like or ban is saved, but only affects the user's own playlists and stations. */
export type TrackMarkAnswer = { localPermission?: boolean } | undefined;

/** What the service needs to know about a track of another catalogue. */
export type OutsideTrackMeta = {
  title: string;
  artist: string;
  coverImage: string;
  releaseYear: string;
};

/** Filters of `GET /tracks`. */
export type TrackQuery = {
  limit?: number;
  isRandom?: boolean;
  noArtistRepetition?: boolean;
  excludePlaylist?: string;
  genres?: string[];
  bpmRange?: [number, number];
  styles?: string[];
  languages?: string[];
  isInstrumental?: boolean;
  explicit?: boolean;
};

import { BANNED_SONGS_COVER_IMAGE, LIKED_SONGS_COVER_IMAGE } from '../../core/config';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import { fetchBannedSongs, fetchLikeSongs } from '../../core/library/libraryOperations';

export const LIKED_TRACKS = {
  slice: 'likedSongs',
  load: fetchLikeSongs,
  /** The list plays like a playlist with this id, but the service stores no such playlist. */
  playlistId: LIKED_TRACKS_ID,
  cover: LIKED_SONGS_COVER_IMAGE,
  coverText: 'liked songs images',
  heading: 'Liked Songs',
  sentence: 'All the titles you liked and want to favorise for your brand.',
  /** How to add tracks to the list: the key of a text in the `tour` namespace. */
  advice: 'TOUR_LIKE_SECTION_DESCRIPTION',
  storageKey: 'orvalia:liked-songs-columns',
} as const;

export const BANNED_TRACKS = {
  slice: 'bannedSongs',
  load: fetchBannedSongs,
  playlistId: BANNED_TRACKS_ID,
  cover: BANNED_SONGS_COVER_IMAGE,
  coverText: 'banned songs images',
  heading: 'Banned Songs',
  sentence: 'All the titles you blocked and that should not be played again.',
  advice: 'TOUR_BAN_SECTION_DESCRIPTION',
  storageKey: 'orvalia:banned-songs-columns',
} as const;

export type TrackCollection = typeof LIKED_TRACKS | typeof BANNED_TRACKS;

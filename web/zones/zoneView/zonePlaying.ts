import { DEFAULT_COVER_IMAGE, SCHEDULE_COVER_IMAGE } from '../../core/config';
import { findKind } from '../../core/mediaKinds';
import { isDeviceTrackMetadata } from '../../core/zones/deviceTracks';
import type { PlayingMetadata, Zone } from '../../core/zones/zoneTypes';

type ShownTrack = {
  title?: string;
  artist?: string;
  cover?: string;
  /** Data that the player has reported about the track. */
  metadata?: PlayingMetadata;
};

/** The track that a zone plays or played last; null when it has none. */
export function readZoneTrack({ playing }: Pick<Zone, 'playing'>): ShownTrack | null {
  if (!playing) return null;
  const metadata = (isDeviceTrackMetadata(playing.metadata) && playing.metadata) || undefined;
  const own = [playing.title, playing.artistName, playing.coverImage];
  const reported = [metadata?.title, metadata?.artist, metadata?.artwork];
  // For our own players, the fields of `playing` are reliable. For other sources, those of `metadata` are better.
  const [first, second] = playing.source === 'dudezid' ? [own, reported] : [reported, own];
  const [title, artist, cover] = first.map((text, at) => text || second[at] || undefined);
  const isKnown = metadata?.id || playing.track || title || artist;
  return isKnown ? { title, artist, cover, metadata } : null;
}

/** Returns "station" for "premadeStation". The result is also a text key of the namespace "locations". */
export const toMediaKind = (type: string) => type.replace('premade', '').toLowerCase();

type ZoneMedia = Pick<Zone, 'mediaToPlay'>;

/** Shown in lists of zones if a zone's track has no cover. */
export const zoneRowFallbackCover = ({ mediaToPlay }: ZoneMedia) =>
  findKind(mediaToPlay?.type)?.image ?? SCHEDULE_COVER_IMAGE;

/** Shown on the zone's own page if its track has no cover. */
export const zoneFallbackCover = ({ mediaToPlay }: ZoneMedia) =>
  findKind(mediaToPlay?.type)?.image ?? DEFAULT_COVER_IMAGE;

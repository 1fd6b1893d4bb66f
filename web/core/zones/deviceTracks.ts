import { normalizeTrack } from '../tracks/trackRecords';
import type { Track } from '../tracks/trackTypes';
import type { DeviceTrackMetadata, PlayingMetadata, ZonePlaying } from './zoneTypes';

const DESCRIBING_KEYS = ['id', '_id', 'title', 'artist', 'artwork', 'url', 'duration'] as const;

/** Whether the metadata describes a track, rather than how far a device has played it. */
export function isDeviceTrackMetadata(metadata: PlayingMetadata | null | undefined) {
  if (typeof metadata !== 'object' || !metadata) return false;
  if (typeof metadata.durationMs === 'number' || typeof metadata.positionMs === 'number') return false;
  const { id, _id, title, artwork, url } = metadata;
  if (metadata.state && !(id || _id || title || artwork || url)) return false;
  return DESCRIBING_KEYS.some(key => metadata[key] !== undefined);
}

/** Devices send ids as strings, numbers or database ids (`{ $oid }`). */
function readId(value: unknown): string | undefined {
  if (typeof value === 'string') return value.trim() ? value : undefined;
  if (typeof value === 'number') return Number.isFinite(value) ? String(value) : undefined;
  if (typeof value !== 'object' || !value) return undefined;
  const inner: unknown = Reflect.get(value, '$oid');
  return typeof inner === 'string' ? inner : undefined;
}

/** The track that a zone or its device reports; null if there is nothing to show. */
export function trackFromDevicePlaying(playing: ZonePlaying | null | undefined): Track | null {
  if (!playing) return null;
  const metadata = playing.metadata ?? {};
  const isTrack = isDeviceTrackMetadata(metadata);
  if (isTrack || metadata.title || metadata.artist || metadata.artwork) {
    const title = metadata.title || playing.title || '';
    const id = readId(metadata.id) ?? readId(metadata._id) ?? readId(playing.track);
    return normalizeTrack({
      id: id ?? fallbackId(title || (isTrack ? '' : 'track'), playing),
      title,
      artistName: metadata.artist || playing.artistName,
      coverImage: metadata.artwork || playing.coverImage,
      file: metadata.url,
      duration: readNumber(metadata.duration),
      releaseYear: readNumber(metadata.date),
      isExplicit: metadata.isExplicit,
      isInstrumental: metadata.isInstrumental,
    });
  }
  if (!playing.title) return null;
  const track = normalizeTrack({
    id: readId(playing.track) ?? fallbackId(playing.title, playing),
    title: playing.title,
    artistName: playing.artistName,
    coverImage: playing.coverImage,
    duration: (readNumber(metadata.durationMs) ?? 0) / 1000,
  });
  return { ...track, isInstrumental: false };
}

/**
 * Creates an id for a track without one. It contains the start time: the same title, started again, counts as another
 * track.
 */
const fallbackId = (title: string, { started }: ZonePlaying) =>
  title ? `device:${title}:${started ?? ''}` : 'unknown';

const readNumber = (value: unknown) => (typeof value === 'number' ? value : undefined);

/** Returns what the page reports to the service about the track that it plays for a zone. */
export const trackToDeviceMetadata = (track: Track): DeviceTrackMetadata => ({
  isLiked: false,
  isBanned: false,
  id: track.id,
  _id: track.id,
  url: track.file,
  title: track.title,
  date: track.releaseYear,
  duration: track.duration,
  artist: track.artistName,
  description: track.title,
  artwork: track.coverImage,
  isExplicit: track.isExplicit ?? false,
  isInstrumental: track.isInstrumental ?? false,
});

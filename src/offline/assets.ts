import type { OfflineEntry, OfflineMetadata } from '../bridgeTypes';
import { imageIdOf, isSafeId } from './ids';

// All playlists and stations with the same track or cover share its file on disk.

export const TRACK_URL = 'orvalia-offline://tracks/';
export const IMAGE_URL = 'orvalia-offline://images/';

/** Ids of files on disk. */
export type Assets = { tracks: ReadonlySet<string>; images: ReadonlySet<string> };

export const idOfTrack = (track: { id?: unknown; _id?: unknown }) => String(track.id || track._id || '');

/** Makes the hash differ from the service's, so that the next sync downloads the missing tracks. */
export function markIncomplete({ metadata }: OfflineEntry) {
  if (metadata.mediaHash) metadata.mediaHash += ', incomplete';
}

export function coverUrlOf(item: { [field: string]: unknown }): string | null {
  const url = item.coverImage || item.image;
  return url ? String(url) : null;
}

function extractImageId(metadata: OfflineMetadata): string | null {
  const { localCoverImage } = metadata;
  if (typeof localCoverImage === 'string' && localCoverImage.startsWith(IMAGE_URL)) {
    return localCoverImage.slice(IMAGE_URL.length);
  }
  const url = coverUrlOf(metadata);
  return url && imageIdOf(url);
}

/**
 * Returns the files that these entries need. Ids that aren't safe as file names are skipped, because they have no file.
 */
export function assetsOf(entries: Iterable<OfflineEntry>): Assets {
  const assets = { tracks: new Set<string>(), images: new Set<string>() };
  for (const { tracks, metadata } of entries) {
    for (const track of tracks) if (isSafeId(idOfTrack(track))) assets.tracks.add(idOfTrack(track));
    const imageId = extractImageId(metadata);
    if (isSafeId(imageId)) assets.images.add(imageId);
  }
  return assets;
}

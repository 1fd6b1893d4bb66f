import { createHash } from 'node:crypto';
import path from 'node:path';
import type { OfflineManifests, OfflineType } from '../bridgeTypes';

// Ids come from the page and are used in file paths and as keys of manifests, so they must be checked.

const SAFE_ID_PATTERN = /^[A-Za-z0-9_-]{1,128}$/;
const FORBIDDEN_IDS = ['__proto__', 'constructor', 'prototype'];

export function isSafeId(id: unknown): id is string | number {
  if (typeof id !== 'string' && typeof id !== 'number') return false;
  return SAFE_ID_PATTERN.test(String(id)) && !FORBIDDEN_IDS.includes(String(id));
}

/** The page may name a kind in the singular or the plural. */
const MEDIA_TYPES = ['playlist', 'playlists', 'station', 'stations'];

export type ItemRef = {
  type: OfflineType;
  id: string;
  manifestType: keyof OfflineManifests;
  /** Unique among playlists and stations, such as "playlists:65a1". */
  key: string;
};

/** Returns null if the page's type or id is invalid. */
export function readItemRef(type: unknown, itemId: unknown): ItemRef | null {
  if (typeof type !== 'string' || !MEDIA_TYPES.includes(type) || !isSafeId(itemId)) return null;
  const singular = type.startsWith('station') ? 'station' : 'playlist';
  const manifestType = `${singular}s` as const;
  return { type: singular, id: String(itemId), manifestType, key: `${manifestType}:${itemId}` };
}

/** The name of a cover's file is the hash of its URL. */
export const imageIdOf = (coverUrl: string) => createHash('md5').update(coverUrl).digest('hex');

export function safeJoin(baseDir: string, id: unknown): string {
  if (!isSafeId(id)) throw new Error(`Invalid offline asset id: ${String(id).slice(0, 64)}`);
  const folder = path.resolve(baseDir);
  const file = path.resolve(folder, String(id));
  if (path.dirname(file) !== folder) throw new Error('Offline asset path escapes its directory');
  return file;
}

export function isHttpsUrl(value: unknown): boolean {
  return URL.canParse(String(value)) && new URL(String(value)).protocol === 'https:';
}

import { logError } from '../../core/log';
import { tracksApi } from '../../core/tracks/tracksApi';

// URLs of licensed previews by ISRC. They expire, so they are requested again after 13 minutes. Requests for a whole
// list are sent together.

const FRESH_MS = 780_000;
const BATCH_DELAY_MS = 30;

type Isrc = string | null | undefined;
type Entry = { url: string | null; fetchedAt: number };

const entries = new Map<string, Entry>();
const waiting = new Set<string>();
const inFlight = new Set<string>();
const resolvers = new Map<string, ((url: string | null) => void)[]>();
const listeners = new Set<() => void>();
let timer: ReturnType<typeof setTimeout> | undefined;

export const normalizeIsrc = (isrc: Isrc) => isrc?.trim().toUpperCase() ?? '';

function findFresh(key: string): Entry | undefined {
  const entry = entries.get(key);
  return entry && Date.now() - entry.fetchedAt < FRESH_MS ? entry : undefined;
}

async function requestBatch(): Promise<void> {
  timer = undefined;
  const batch = [...waiting];
  waiting.clear();
  for (const key of batch) inFlight.add(key);
  try {
    const previews = await tracksApi.getPreviews(batch);
    const urls = new Map(
      previews.map(({ isrc, url, available_preview }) => [normalizeIsrc(isrc), available_preview ? url : '']),
    );
    for (const key of batch) entries.set(key, { url: urls.get(key) || null, fetchedAt: Date.now() });
  } catch (error) {
    logError('Error fetching licensing previews:', error);
  }
  for (const key of batch) {
    inFlight.delete(key);
    const url = findFresh(key)?.url ?? null;
    for (const resolve of resolvers.get(key) ?? []) resolve(url);
    resolvers.delete(key);
  }
  for (const listener of listeners) listener();
}

/** Requests the URL together with those of other tracks on screen. */
export function prefetchPreviewUrl(isrc: Isrc): void {
  const key = normalizeIsrc(isrc);
  if (!key || findFresh(key) || inFlight.has(key)) return;
  waiting.add(key);
  timer ??= setTimeout(requestBatch, BATCH_DELAY_MS);
}

export async function fetchPreviewUrl(isrc: Isrc): Promise<string | null> {
  const key = normalizeIsrc(isrc);
  const fresh = findFresh(key);
  if (!key || fresh) return fresh?.url ?? null;
  return new Promise(resolve => {
    resolvers.set(key, [...(resolvers.get(key) ?? []), resolve]);
    prefetchPreviewUrl(key);
  });
}

/** The last known URL, which may have expired. */
export const getCachedPreviewUrl = (isrc: Isrc) => entries.get(normalizeIsrc(isrc))?.url ?? null;

export const isPreviewUrlCurrent = (isrc: Isrc, url: string | null | undefined) =>
  Boolean(url) && findFresh(normalizeIsrc(isrc))?.url === url;

export function invalidatePreviewUrl(isrc: Isrc): void {
  const entry = entries.get(normalizeIsrc(isrc));
  if (entry) entry.fetchedAt = 0;
}

/** Calls `listener` after each response. */
export function subscribePreviewCache(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

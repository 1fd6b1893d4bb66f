import { apiClient } from '../service/apiClient';
import { ApiError } from '../service/apiError';
import { apiPath } from '../service/apiPath';
import { mainStore } from '../store/mainStore';
import { trackLiked, trackUnliked } from '../store/serviceEvents';
import { readMarkedTrack, readSingleTrack } from './trackRecords';
import { isInternalTrackId } from './trackRules';
import type { Track, TrackMarkAnswer, TrackPreview } from './trackTypes';

const MAX_ISRCS = 50;

export const tracksApi = {
  async likeTrack(id: string) {
    const answer = await apiClient.put<TrackMarkAnswer>('/liked', { songIds: [id] });
    mainStore().dispatch(trackLiked({ id }));
    return answer;
  },
  async unlikeTrack(id: string) {
    const answer = await apiClient.post<TrackMarkAnswer>('/liked/delete', { songIds: [id] });
    mainStore().dispatch(trackUnliked({ id }));
    return answer;
  },
  banTrack: (id: string) => apiClient.put<TrackMarkAnswer>('/banned', { songIds: [id] }),
  unbanTrack: (id: string) => apiClient.post<TrackMarkAnswer>('/banned/delete', { songIds: [id] }),

  async getTrack(id: string) {
    if (!isInternalTrackId(id)) throw new Error(`Cannot fetch track for external or invalid ID: ${id}`);
    // The response may have the id in another field, or none.
    return { ...readSingleTrack(await apiClient.get<Track>(apiPath`/track/${id}`)), id };
  },
  /** Resolves to the URL of the sound, or "" if the service can't play the track. */
  async getTrackUrl(id: string) {
    if (!isInternalTrackId(id)) return '';
    const { url, file } = await apiClient.get<Partial<Track>>(apiPath`/track/${id}`);
    return url || file || '';
  },

  async getLikedTracks() {
    const { songs } = await apiClient.get<{ songs: Track[] }>('/liked');
    return songs.map(readMarkedTrack);
  },
  async getBannedTracks() {
    const { songs } = await apiClient.get<{ songs: Track[] }>('/banned');
    return songs.map(readMarkedTrack);
  },

  /**
   * Licensed previews by ISRC. Tracks that have none are missing in the response, or have `available_preview: false`.
   */
  getPreviews: (isrcs: string[]) =>
    fetchPreviews([...new Set(isrcs.map(isrc => isrc.trim().toUpperCase()).filter(Boolean))]),
};

async function fetchPreviews(isrcs: string[]): Promise<TrackPreview[]> {
  if (isrcs.length === 0) return [];
  if (isrcs.length > MAX_ISRCS) return fetchPreviewsInParts(isrcs, MAX_ISRCS);
  try {
    const params = { isrcs: isrcs.join(',') };
    const { previews } = await apiClient.get<{ previews?: TrackPreview[] }>('/tracks/previews', { params });
    return previews ?? [];
  } catch (error) {
    // A single malformed ISRC makes the whole request fail. Halving the list isolates it.
    if (!isMalformed(error) || isrcs.length === 1) throw error;
    return fetchPreviewsInParts(isrcs, Math.ceil(isrcs.length / 2));
  }
}

const isMalformed = (error: unknown) => error instanceof ApiError && error.status === 400;

async function fetchPreviewsInParts(isrcs: string[], size: number) {
  const parts = Array.from({ length: Math.ceil(isrcs.length / size) }, async (_, part) => {
    try {
      return await fetchPreviews(isrcs.slice(part * size, (part + 1) * size));
    } catch (error) {
      if (isMalformed(error)) return [];
      throw error;
    }
  });
  return (await Promise.all(parts)).flat();
}

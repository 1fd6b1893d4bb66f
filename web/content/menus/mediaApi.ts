import { apiClient, LONG_WORK } from '../../core/service/apiClient';

type ReplaceableType = 'playlist' | 'station';

export type MediaReplacement = {
  fromId: string;
  toId: string;
  fromType: ReplaceableType;
  toType: ReplaceableType;
};

export const mediaApi = {
  /** Replaces an item with another one in all zones and schedules. */
  replaceMedia: (replacement: MediaReplacement) =>
    apiClient.post<unknown>('/media/replace', replacement, LONG_WORK),
};

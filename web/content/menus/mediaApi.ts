import { apiClient, LONG_WORK } from '../../core/service/apiClient';

type ReplaceableType = 'playlist' | 'station';

export type MediaReplacement = {
  fromId: string;
  toId: string;
  fromType: ReplaceableType;
  toType: ReplaceableType;
};

export const mediaApi = {
  /** Puts one item in the place of another, in every zone and schedule. */
  replaceMedia: (replacement: MediaReplacement) =>
    apiClient.post<unknown>('/media/replace', replacement, LONG_WORK),
};

import { logError } from '../log';
import type { Season } from '../seasons/seasonTypes';
import { apiClient } from '../service/apiClient';
import { currentSession } from '../service/session';
import type { BusinessType, GenreEntry, Mood, SubBusinessType } from './enumTypes';

async function ask<T>(
  path: string,
  subject: string,
  params?: Record<string, string | undefined>,
): Promise<T> {
  try {
    return await apiClient.get<T>(path, { params });
  } catch (error) {
    logError(`Error fetching ${subject}:`, error);
    throw error;
  }
}

/** One answer serves as long as the session; after a failure the next call asks again. */
function askOnce<T>(path: string, subject: string): () => Promise<T> {
  let answer: Promise<T> | undefined;
  let session = currentSession();
  return () => {
    if (session !== currentSession()) answer = undefined;
    session = currentSession();
    answer ??= ask<T>(path, subject).catch((error: unknown) => {
      answer = undefined;
      throw error;
    });
    return answer;
  };
}

export const enumsApi = {
  getMoods: askOnce<Mood[]>('/enums/mood', 'moods'),
  getGenres: askOnce<GenreEntry[]>('/enums/genreV2', 'genres'),
  getBusinessTypes: askOnce<BusinessType[]>('/enums/businessTypesv2', 'business types'),
  getSubBusinessTypes: (businessType?: string) =>
    ask<SubBusinessType[]>('/sub-business-types', 'sub business types', { businessType }),
  getCurrentSeasons: () => ask<Season[]>('/enums/seasons/current', 'current seasons'),
};

import { logError } from '../log';
import type { Season } from '../seasons/seasonTypes';
import { apiClient } from '../service/apiClient';
import { asList } from '../service/asList';
import { currentSession } from '../service/session';
import { withoutNulls } from '../service/withoutNulls';
import { readBusinessType, readGenre, readMood, readSubBusinessType } from './enumRecords';

async function fetchList<Served, Item>(
  path: string,
  subject: string,
  /** Converts a record of the service. Returns an empty list if the record is unusable. */
  read: (served: Served) => Item[],
  params?: Record<string, string | undefined>,
): Promise<Item[]> {
  try {
    return withoutNulls(await asList(apiClient.get<Served[]>(path, { params }))).flatMap(read);
  } catch (error) {
    logError(`Error fetching ${subject}:`, error);
    throw error;
  }
}

/** Sends one request per session; after a failure the next call retries. */
function fetchOnce<Served, Item>(path: string, subject: string, read: (served: Served) => Item[]) {
  let answer: Promise<Item[]> | undefined;
  let session = currentSession();
  return () => {
    if (session !== currentSession()) answer = undefined;
    session = currentSession();
    answer ??= fetchList(path, subject, read).catch((error: unknown) => {
      answer = undefined;
      throw error;
    });
    return answer;
  };
}

export const enumsApi = {
  getMoods: fetchOnce('/enums/mood', 'moods', readMood),
  getGenres: fetchOnce('/enums/genreV2', 'genres', readGenre),
  getBusinessTypes: fetchOnce('/enums/businessTypesv2', 'business types', readBusinessType),
  getSubBusinessTypes: (businessType?: string) =>
    fetchList('/sub-business-types', 'sub business types', readSubBusinessType, { businessType }),
  getCurrentSeasons: () =>
    fetchList('/enums/seasons/current', 'current seasons', (season: Season) =>
      season.key && season.isCurrent ? [season] : [],
    ),
};

import { useEffect, useState } from 'react';
import { selectUserId } from '../../core/auth/authSelectors';
import { logError } from '../../core/log';
import { apiClient } from '../../core/service/apiClient';
import { getErrorStatus } from '../../core/service/apiError';
import { asList } from '../../core/service/asList';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';

export type DailyPlaySummary = {
  date: string;
  playCount: number;
  timePlayed: { hours: number; minutes: number };
};

type SummaryEntry = { data: DailyPlaySummary[]; timestamp: number; request: Promise<DailyPlaySummary[]> };

export const SUMMARY_CACHE_TTL_MS = 300_000;

const summaryCache = new Map<string, SummaryEntry>();

function readCached(key: string): SummaryEntry | undefined {
  const entry = summaryCache.get(key);
  return entry && Date.now() - entry.timestamp < SUMMARY_CACHE_TTL_MS ? entry : undefined;
}

/** Loads the summary, unless it is cached. Empty responses and errors of the service are cached, too. */
function loadSummary(key: string, from: string) {
  const held = readCached(key);
  if (held) return held.request;
  const answer = apiClient.get<DailyPlaySummary[]>('/last_played/summary', { params: { from } });
  const request = asList(answer).then(
    data => (entry.data = data),
    (error: unknown) => {
      // Network errors and aborted requests are not cached.
      if (getErrorStatus(error) === undefined) summaryCache.delete(key);
      if (!(error instanceof DOMException)) logError('Failed to load the play summary:', error);
      return [];
    },
  );
  const entry: SummaryEntry = { data: [], timestamp: Date.now(), request };
  summaryCache.set(key, entry);
  return request;
}

const NOTHING: DailyPlaySummary[] = [];

/** Daily play time of the user's zones. All components share one request. */
export function usePlaybackSummary(from: string, to: string) {
  const userId = useAppSelector(selectUserId);
  const isOffline = useIsOffline();
  const key = [userId, from, to].join('-');
  const [answer, setAnswer] = useState(() => ({ key, data: readCached(key)?.data ?? NOTHING }));
  const [endedKey, setEndedKey] = useState('');

  useEffect(() => {
    // After a sign-out, the page stays mounted for a moment.
    if (!userId || isOffline) return undefined;
    let isMounted = true;
    void loadSummary(key, from).then(data => {
      if (!isMounted) return;
      setAnswer({ key, data });
      setEndedKey(key);
    });
    return () => {
      isMounted = false;
    };
  }, [userId, isOffline, key, from]);

  const data = answer.key === key ? answer.data : NOTHING;
  return { data, loading: !isOffline && data.length === 0 && endedKey !== key };
}

/** The last seven days including today, in UTC like the service's days. */
export function getSummaryRange(now = new Date()) {
  const first = new Date(now);
  first.setUTCDate(first.getUTCDate() - 6);
  const toDay = (date: Date) => date.toISOString().slice(0, 10);
  return { from: toDay(first), to: toDay(now) };
}

export type PlayTimePoint = { date: string; playCount: number; totalMinutes: number };

/** Returns the days in chronological order, with the play time in minutes. */
export const toPlayTimePoints = (days: readonly DailyPlaySummary[]): PlayTimePoint[] =>
  days
    .toSorted((one, other) => readDay(one.date).getTime() - readDay(other.date).getTime())
    .map(({ date, playCount, timePlayed }) => ({
      date,
      playCount,
      totalMinutes: timePlayed.hours * 60 + timePlayed.minutes,
    }));

/** `new Date('2025-03-10')` is midnight in UTC. With a time added, it is midnight in the user's time zone. */
export const readDay = (date: string) => new Date(/^\d{4}-\d\d-\d\d$/.test(date) ? `${date}T00:00` : date);

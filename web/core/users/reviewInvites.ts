/*
 * Asks users for a review on an external platform after certain events in the app. The exported
 * senders check the condition of their event, and `sendReviewInvite` does the rest: it looks for
 * the user and trigger among the keys in memory, loads the triggers the service knows, reports the
 * new one to the service and only then calls the platform. So if the service refuses or can't be
 * reached, the platform isn't called. The memory lasts as long as the page and is kept per user
 * id.
 */
import type { User } from '../auth/authTypes';
import { isImpersonating } from '../auth/impersonation';
import { inThisSession } from '../auth/inThisSession';
import { formatFullName, getRecordId } from '../auth/userRules';
import { AppConfig } from '../config';
import type { Location } from '../locations/locationTypes';
import type { PlaylistImportJob } from '../playlists/playlistTypes';
import { apiClient } from '../service/apiClient';
import { ApiError } from '../service/apiError';
import { apiPath } from '../service/apiPath';

export type ReviewTrigger =
  | 'location_3'
  | 'playlist_import'
  | 'schedule_created'
  | 'ai_station'
  | 'offline_download';

const MILESTONE_LOCATIONS = 3;
const MIN_INTERNAL_RATIO = 0.8;

export const isReviewInviteConfigured = () => AppConfig.TRUSTPILOT_INTEGRATION_KEY.trim() !== '';

const reviewInvitesApi = {
  getInvites: () => apiClient.get<Record<string, unknown> | undefined>('/me/trustpilot-invites'),
  markInviteSent: (trigger: ReviewTrigger) =>
    apiClient.post<{ referenceId?: string } | undefined>(apiPath`/me/trustpilot-invites/${trigger}`),
};

const toKey = (userId: string, trigger: string) => `${userId}:${trigger}`;

/** Keys (user and trigger) of the invitations that were sent, and of those that are being sent. */
const sent = new Set<string>();
const running = new Set<string>();
/**
 * Requests for the invitations that a user has already got, by user id. Failed ones are removed, so that the next call
 * retries.
 */
const loads = new Map<string, Promise<void>>();

async function loadSentTriggers(userId: string): Promise<void> {
  const load =
    loads.get(userId) ??
    reviewInvitesApi.getInvites().then(invites => {
      // Only truthy entries count, so a trigger listed as false can still be sent.
      for (const [trigger, isSent] of Object.entries(invites ?? {}))
        if (isSent) sent.add(toKey(userId, trigger));
    });
  // Stored before the first await, so that calls for other triggers of this user share the
  // request. After a success the entry stays and the list isn't loaded again.
  loads.set(userId, load);
  // If the invitations can't be loaded, the service still refuses a second one.
  await inThisSession(load.catch(() => loads.delete(userId)));
}

type ReviewPlatform = { (...call: unknown[]): void; q?: unknown[][] };
type PageWithPlatform = { tp?: ReviewPlatform; TrustpilotObject?: string };

let isRegistered = false;

/** Returns the review platform's function. Until its script is loaded, calls are queued. */
function loadReviewScript(): ReviewPlatform {
  const page = window as PageWithPlatform;
  // The waiting calls are kept in order in `q`, on the function itself.
  const queue: ReviewPlatform = (...call) => (queue.q ??= []).push(call);
  // A function that is already on the page wins over the queue. The global is read again on each
  // call, so a replacement made in the meantime is used.
  const tp = (page.tp ??= queue);
  if (isRegistered) return tp;
  isRegistered = true;
  page.TrustpilotObject = 'tp';
  const script = document.createElement('script');
  script.src = AppConfig.REVIEW_SCRIPT_URL;
  script.async = true;
  document.head.append(script);
  // Runs before the function is returned, so the registration comes ahead of the first invitation.
  tp('register', AppConfig.TRUSTPILOT_INTEGRATION_KEY);
  return tp;
}

type ReviewInvite = {
  userId: string | undefined;
  email: string | undefined;
  recipientName: string;
  trigger: ReviewTrigger;
  locationId?: string;
};

/** Sends at most one invitation per user and trigger. Resolves to whether it was sent, and never rejects. */
export async function sendReviewInvite(invite: ReviewInvite): Promise<boolean> {
  const { userId, email, recipientName, trigger, locationId } = invite;
  if (!isReviewInviteConfigured() || !userId || !email || isImpersonating()) return false;
  const key = toKey(userId, trigger);
  // There is no await between this check and the `add` below, so two simultaneous calls can't both
  // get through.
  if (running.has(key) || sent.has(key)) return false;
  running.add(key);
  try {
    await loadSentTriggers(userId);
    // Checked again, because the load may just have added this key.
    if (sent.has(key)) return false;
    const answer = await reviewInvitesApi.markInviteSent(trigger).catch((error: unknown) => {
      // A conflict is taken to mean that the service already has this invitation, so later calls
      // stop without a request. After other errors the key stays free, and the next call tries
      // again.
      if (error instanceof ApiError && error.status === 409) sent.add(key);
      throw error;
    });
    // Comes before the call to the platform: even if that throws, the service has recorded the
    // trigger and a repetition would be refused.
    sent.add(key);
    loadReviewScript()('createInvitation', {
      recipientEmail: email,
      recipientName,
      referenceId: answer?.referenceId ?? `${userId}-${trigger}`,
      source: 'InvitationScript',
      tags: [trigger],
      ...(locationId && { locationId }),
    });
    return true;
  } catch {
    return false;
  } finally {
    // Also frees the key after a failure, which would otherwise block this trigger until the page
    // is reloaded.
    running.delete(key);
  }
}

type Invited = User | null | undefined;

const invite = (user: Invited, trigger: ReviewTrigger) =>
  sendReviewInvite({
    userId: getRecordId(user),
    email: user?.email,
    recipientName: formatFullName(user?.first_name, user?.last_name) || user?.email || 'Orvalia customer',
    trigger,
  });

export const sendScheduleCreatedReviewInvite = (user: Invited) => invite(user, 'schedule_created');
export const sendAiStationReviewInvite = (user: Invited) => invite(user, 'ai_station');
export const sendOfflineDownloadReviewInvite = (user: Invited) => invite(user, 'offline_download');

export async function sendLocationMilestoneReviewInvite(reached: { user: Invited; locationCount: number }) {
  const { user, locationCount } = reached;
  // Higher counts pass as well, so a user who skips from two locations to five is still invited.
  // Repetitions are stopped in `sendReviewInvite`.
  return Boolean(user?.isBrandAdmin) && locationCount >= MILESTONE_LOCATIONS && invite(user, 'location_3');
}

export async function sendPlaylistImportReviewInvite({
  user,
  job,
}: {
  user: Invited;
  job: PlaylistImportJob;
}) {
  const isGoodMatch = job.status === 'done' && internalTrackRatio(job.result) >= MIN_INTERNAL_RATIO;
  return isGoodMatch && invite(user, 'playlist_import');
}

/** The share of imported tracks that our own catalogue has; 0 if there are no counts. */
function internalTrackRatio({
  internalTracks,
  externalTracks,
  total,
}: PlaylistImportJob['result'] = {}): number {
  if (internalTracks === undefined) return 0;
  // Both counts together take precedence over `total`: 8 internal and 2 external tracks give 0.8,
  // even with a total of 100. With 9 internal tracks, no external count and a total of 10, the
  // share is 0.9.
  const all = externalTracks === undefined ? (total ?? 0) : internalTracks + externalTracks;
  return all > 0 ? internalTracks / all : 0;
}

/**
 * An invitation counts like a location: three locations, one of them the default, and one
 * invitation make 2 + 1 = 3. Missing lists count as empty.
 */
export const countLocationsWithInvitations = (
  locations: readonly Partial<Pick<Location, 'is_default'>>[] | null | undefined,
  invitations: readonly unknown[] | null | undefined,
) => (locations ?? []).filter(location => !location.is_default).length + (invitations?.length ?? 0);

/*
 * Selects and orders invitations for a time given by the caller, so that the result doesn't depend
 * on when it runs.
 */
import { matches } from '../../core/comparable';
import type { LocationInvitation } from '../../core/locations/locationTypes';

/**
 * An invitation that expires exactly at `now` is still valid.
 */
export const isExpired = ({ expiresAt }: Pick<LocationInvitation, 'expiresAt'>, now: number) =>
  Date.parse(expiresAt) < now;

type InvitationFilter = {
  /** "valid", "expired", or empty for both. */
  status: string;
  search: string;
  now: number;
};

/** Newest first. */
export function listInvitations(
  invitations: readonly LocationInvitation[],
  { status, search, now }: InvitationFilter,
): LocationInvitation[] {
  // Both steps return new arrays, so the caller's list, which may belong to the store, is not
  // reordered.
  return invitations
    .filter(
      invitation =>
        (!status || isExpired(invitation, now) === (status === 'expired')) &&
        matches(search, invitation.inviteeEmail),
    )
    .toSorted((a, b) => Date.parse(b.createdAt) - Date.parse(a.createdAt));
}

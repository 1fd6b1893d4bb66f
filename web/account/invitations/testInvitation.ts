export type Recipient = { email: string; name: string; locationId: string };

type PageWithPlatform = { tp?: (...call: unknown[]) => void };

/** Sends an invitation directly to the review platform: the service doesn't record it. Returns its reference id. */
export function sendTestInvitation(userId: string | null, trigger: string, recipient: Recipient): string {
  const { tp } = window as PageWithPlatform;
  if (typeof tp !== 'function') throw new Error('tp() is not available (check AdBlocker).');
  const referenceId = ['Order', userId ?? 'test_user', trigger, Date.now()].join('_');
  const locationId = recipient.locationId.trim();
  const invitation = {
    referenceId,
    source: 'InvitationScript',
    tags: [trigger],
    ...(locationId && { locationId }),
  };
  // oxlint-disable-next-line no-console -- for manual tests
  console.info('[Trustpilot Test] Sending payload:', invitation);
  tp('createInvitation', { ...invitation, recipientEmail: recipient.email, recipientName: recipient.name });
  return referenceId;
}

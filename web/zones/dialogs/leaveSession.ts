import { leavePage } from '../../core/pages/unsavedWork';
import { hasRunningJobs } from '../../core/requests/progress';
import { askToLeave } from '../../kit/dialogs/askToLeave';
import { acquireGlobalLoading } from '../../kit/waiting/loading';

/** Shows the loading screen until the next session is ready: until then, clicks would still change the old account. */
async function goWaiting(leave: () => unknown) {
  const endLoading = acquireGlobalLoading();
  try {
    await leave();
  } finally {
    endLoading();
  }
}

/**
 * Runs a sign-out or an impersonation. Both end the session, so the user has to confirm if changes are still being
 * saved or a form has unsaved ones.
 */
export function leaveSession(leave: () => unknown): void {
  const go = () => void goWaiting(leave);
  if (hasRunningJobs())
    void askToLeave('Changes are still being saved. If you leave now, the rest of them will be missing.', go);
  else leavePage(go);
}

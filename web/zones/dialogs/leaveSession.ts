import { leavePage } from '../../core/pages/unsavedWork';
import { hasRunningJobs } from '../../core/requests/progress';
import { askToLeave } from '../../kit/dialogs/askToLeave';
import { acquireGlobalLoading } from '../../kit/waiting/loading';

/** The other account may take a moment to come: what is pressed until then would still be done in this one. */
async function goWaiting(leave: () => unknown) {
  const endLoading = acquireGlobalLoading();
  try {
    await leave();
  } finally {
    endLoading();
  }
}

/**
 * For presses that sign out or go on as somebody else: long work and unsaved forms end with the session. Whoever has
 * begun some is asked first, as the browser does before the page is closed.
 */
export function leaveSession(leave: () => unknown): void {
  const go = () => void goWaiting(leave);
  if (hasRunningJobs())
    void askToLeave('Changes are still being saved. If you leave now, the rest of them will be missing.', go);
  else leavePage(go);
}

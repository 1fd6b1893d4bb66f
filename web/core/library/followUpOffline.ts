import { loadModule } from '../../texts/loadModule';
import { getOfflineManager } from '../offline';

type OfflineCopies = typeof import('./offlineCopies');

/**
 * Follows an edit up in the copies on disk, in the background: whatever happens there, the edit
 * itself was accepted. Only the desktop build loads the code for it.
 */
export function followUpOffline(task: (copies: OfflineCopies) => Promise<void>): void {
  if (!getOfflineManager()) return;
  loadModule(() => import('./offlineCopies'))
    .then(task)
    .catch(() => {});
}

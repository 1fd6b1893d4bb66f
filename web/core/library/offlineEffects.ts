import { loadModule } from '../../texts/loadModule';
import { getOfflineManager } from '../offline';
import { mediaDeleted, mediaEdited } from '../store/serviceEvents';
import type { Listen } from '../store/storeTypes';

// Only the desktop build loads the code for its copies.
const loadCopies = () => loadModule(() => import('./offlineCopies'));

/** Copies on this computer follow an edit in the background: whatever happens there, the service has accepted it. */
export function startOfflineEffects(listen: Listen): void {
  listen({
    actionCreator: mediaEdited,
    async effect({ payload: { type, id, ...copyUpdate } }) {
      if (type === 'schedule' || !getOfflineManager()) return;
      await loadCopies()
        .then(({ redownloadCopy }) => redownloadCopy[type](id, copyUpdate))
        .catch(() => {});
    },
  });
  listen({
    actionCreator: mediaDeleted,
    async effect({ payload: { type, id } }) {
      if (type === 'schedule' || !getOfflineManager()) return;
      await loadCopies()
        .then(({ deleteOfflineCopy }) => deleteOfflineCopy(type, id))
        .catch(() => {});
    },
  });
}

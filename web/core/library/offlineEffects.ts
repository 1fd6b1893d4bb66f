import { loadModule } from '../../texts/loadModule';
import { getOfflineManager } from '../offline';
import { mediaDeleted, mediaEdited } from '../store/serviceEvents';
import type { Listen } from '../store/storeTypes';

// Only the desktop app loads this module.
const loadCopies = () => loadModule(() => import('./offlineCopies'));

/** Updates downloads in the background after an edit. Errors are ignored, because the edit itself is saved. */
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

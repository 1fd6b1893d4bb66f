import i18next from 'i18next';
import { useNavigate } from 'react-router';
import { logError } from '../../core/log';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { useAppDispatch } from '../../core/store/hooks';
import { showErrorToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { makeNewItem } from '../create/newItems';

/** Returns functions that start an import. They resolve to false if that failed. */
export function usePlaylistImportLauncher() {
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  return {
    async openImportForPlaylist(source: ImportSource, playlistId: string | undefined) {
      if (playlistId) dispatch(uiActions.openPlaylistImportModal({ playlistId, source }));
      return true;
    },

    /** Opens the import dialog, which creates the playlist. */
    async openCreateAndImportModal(source: ImportSource = 'spotify') {
      dispatch(uiActions.openPlaylistImportModal({ source }));
      return true;
    },

    /** Creates a playlist and goes to its page, which opens the import dialog. */
    async createPlaylistAndTriggerImport(source: ImportSource = 'spotify') {
      try {
        const path = await dispatch(makeNewItem('playlist'));
        await navigate(path, { state: { openPlaylistImport: source } });
        return true;
      } catch (error) {
        logError('Failed to create playlist for import', error);
        showErrorToast(i18next.t('Playlist creation failed', { ns: 'navbar' }));
        return false;
      }
    },
  };
}

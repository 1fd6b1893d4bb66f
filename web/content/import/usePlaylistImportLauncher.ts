import i18next from 'i18next';
import { useNavigate } from 'react-router';
import { logError } from '../../core/log';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { useAppDispatch } from '../../core/store/hooks';
import { showErrorToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { makeNewItem } from '../create/newItems';

/** The ways into an import; each says whether it went well. */
export function usePlaylistImportLauncher() {
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  return {
    async openImportForPlaylist(source: ImportSource, playlistId: string | undefined) {
      if (playlistId) dispatch(uiActions.openPlaylistImportModal({ playlistId, source }));
      return true;
    },

    /** The dialog makes the playlist. */
    async openCreateAndImportModal(source: ImportSource = 'spotify') {
      dispatch(uiActions.openPlaylistImportModal({ source }));
      return true;
    },

    /** The page of the new playlist opens the dialog. */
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

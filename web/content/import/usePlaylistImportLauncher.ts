import i18next from 'i18next';
import { useNavigate } from 'react-router';
import { useAppDispatch } from '../../core/hooks';
import { fetchMyPlaylists } from '../../core/library/libraryOperations';
import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { pathTo, ROUTES } from '../../core/routes';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';

const t = (key: string) => i18next.t(key, { ns: 'navbar' });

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
        const { id } = await playlistsApi.createPlaylist('My Playlist');
        void dispatch(fetchMyPlaylists());
        showSuccessToast(t('Playlist created'));
        await navigate(pathTo(ROUTES.PLAYLIST, id), { state: { openPlaylistImport: source } });
        return true;
      } catch (error) {
        logError('Failed to create playlist for import', error);
        showErrorToast(t('Playlist creation failed'));
        return false;
      }
    },
  };
}

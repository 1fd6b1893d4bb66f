import { useEffect, useEffectEvent } from 'react';
import { useLocation, useNavigate } from 'react-router';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { usePlaylistImportLauncher } from '../import/usePlaylistImportLauncher';

const readSource = (state: unknown): ImportSource | null => {
  const source =
    typeof state === 'object' && state !== null && 'openPlaylistImport' in state && state.openPlaylistImport;
  return source === 'spotify' || source === 'deezer' ? source : null;
};

/** Opens the import dialog if the user came to this page for that. `playlistId` is undefined while loading. */
export function usePlaylistImportArrival(playlistId: string | undefined) {
  const { pathname, state } = useLocation();
  const navigate = useNavigate();
  const { openImportForPlaylist } = usePlaylistImportLauncher();
  const source = readSource(state);
  const open = useEffectEvent((wanted: ImportSource) => {
    // Otherwise the dialog would open again after a reload.
    void navigate(pathname, { replace: true, state: {} });
    void openImportForPlaylist(wanted, playlistId);
  });
  useEffect(() => {
    if (source && playlistId) open(source);
  }, [source, playlistId]);
}

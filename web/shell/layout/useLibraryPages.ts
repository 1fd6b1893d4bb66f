import { useEffect } from 'react';
import { scheduleWhenIdle } from '../../core/scheduleWhenIdle';
import { fetchPart } from '../modules';
import { pages } from '../pageModules';

/** Preloads the pages of playlists and stations, which the user opens from the library. */
export function useLibraryPages(): void {
  useEffect(() => {
    for (const load of [pages.PlaylistView, pages.StationPage])
      scheduleWhenIdle(() => void fetchPart(load).catch(() => {}));
  }, []);
}

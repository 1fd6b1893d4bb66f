import { useEffect } from 'react';
import { scheduleWhenIdle } from '../../core/scheduleWhenIdle';
import { fetchPart } from '../modules';
import { pages } from '../pageModules';

/** Fetches what the library's entries lead to before anybody presses one. */
export function useLibraryPages(): void {
  useEffect(() => {
    for (const load of [pages.PlaylistView, pages.StationPage])
      scheduleWhenIdle(() => void fetchPart(load).catch(() => {}));
  }, []);
}

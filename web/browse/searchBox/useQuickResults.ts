/*
 * Fetches a short list of results while the user types. The text first has to rest for the
 * debounce time; then the service and the external search are asked together, and their answers
 * are cut to a few of each kind. The answer is stored with the text it belongs to, which shows
 * whether a newer one is still awaited.
 */
import { useEffect, useState } from 'react';
import { withPremades } from '../../core/library/libraryRules';
import { searchApi } from '../../core/search/searchApi';
import { searchAllowed } from '../../core/search/searchOperations';
import { mergeExternalTitles } from '../../core/search/searchRules';
import type { SearchItem, SearchResults } from '../../core/search/searchTypes';
import { useAppDispatch } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { SEARCH_DEBOUNCE_MS } from '../searchAddress';

const SEARCH_RESULT_LIMIT = 8;

/** At most three results of each kind, and eight in all. */
function composeQuickResults(tracks: readonly Track[], found: SearchResults): SearchItem[] {
  // Two stations of the list's own leave room for one premade: the later slice ends at 2 + 1 = 3.
  // Without any, a single premade remains.
  const stations = found.stations.slice(0, 2);
  const playlists = found.playlists.slice(0, 2);
  return [
    ...tracks.slice(0, 3),
    ...withPremades(stations, found.preMadeStations).slice(0, stations.length + 1),
    ...withPremades(playlists, found.preMadePlaylists).slice(0, playlists.length + 1),
  ].slice(0, SEARCH_RESULT_LIMIT);
}

/**
 * One shared object, so that a comparison by identity tells whether there is anything to reset.
 */
const NOTHING = { text: '', results: [] as SearchItem[] };

/** The first results of the service, debounced. The old ones stay until the new ones have arrived. */
export function useQuickResults(text: string, isOpen: boolean) {
  const [debouncedText, setDebouncedText] = useState('');
  const [answer, setAnswer] = useState(NOTHING);
  const dispatch = useAppDispatch();
  // Resets while rendering, so an empty text takes effect without the delay. The condition is
  // false after the reset, which ends the repeated render.
  if (!text && (debouncedText || answer !== NOTHING)) {
    setDebouncedText('');
    setAnswer(NOTHING);
  }

  useEffect(() => {
    if (!text) return undefined;
    const timer = setTimeout(() => setDebouncedText(text), SEARCH_DEBOUNCE_MS);
    return () => clearTimeout(timer);
  }, [text]);

  useEffect(() => {
    // Nothing is requested for a closed dropdown. Opening it again with the same text asks again.
    if (!debouncedText || !isOpen) return undefined;
    // Belongs to one run of the effect: a new text or closing the dropdown turns it off, and
    // answers of that run are then dropped.
    let isWanted = true;
    const show = (results: SearchItem[]) => isWanted && setAnswer({ text: debouncedText, results });
    const load = async () => {
      // Started before the await below, so both requests run side by side. If it fails, it counts
      // as finding nothing.
      const outside = searchApi.externalSearch(debouncedText).catch(() => []);
      const filters = 'title,station,playlist,preMadeStations,preMadePlaylist';
      const found = await dispatch(searchAllowed({ q: debouncedText, filters, limit: SEARCH_RESULT_LIMIT }));
      const showWith = (tracks: Track[]) =>
        show(composeQuickResults(mergeExternalTitles(found.titles, tracks, debouncedText), found));
      // Shows the service's own results first, so that a slow external search doesn't hold them
      // up.
      showWith([]);
      showWith(await outside);
    };
    // No message: the results page, one click away, shows the error.
    load().catch(() => show([]));
    return () => {
      isWanted = false;
    };
  }, [debouncedText, isOpen, dispatch]);

  // Already true at the first new letter, before the delay has passed: the text is "jazz" while
  // the answer still belongs to "jaz".
  return { results: answer.results, isSearching: answer.text !== text };
}

/*
 * Fills the gaps of a search that found tracks but no stations or no playlists. The genres of the
 * found tracks and the user's business type go into the related requests, whose items are put into
 * the search state, early ones first and then the complete list. `relatedForQuery` records the
 * text that is done, so sections that share the state don't load it again.
 */
import { useEffect, useMemo } from 'react';
import { selectSearchStatus } from '../../core/search/searchSelectors';
import { searchActions } from '../../core/search/searchSlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { selectOwnBusinessType } from '../home/homeStatus';
import { selectMayHandle, type PremadeKind, type Premades } from '../premades';
import { fetchRelatedPremadePlaylists, fetchRelatedPremadeStations } from './relatedPremades';
import { topGenres } from './relatedRules';

/** The search found tracks but nothing of this kind, so related items are shown instead. */
export const selectIsRelatedWanted = (state: RootState, kind: PremadeKind) =>
  selectMayHandle(state, kind) &&
  selectSearchStatus(state, 'search') === 'answered' &&
  state.search.songs.length > 0 &&
  state.search[kind].length === 0;

/** Loads related items for the kinds that the search did not find, once for all sections. */
export function useSearchRelated(text: string) {
  // The state must belong to this text, otherwise the songs of the previous search would supply
  // the genres.
  const isDue = useAppSelector(({ search }) => search.query === text && search.relatedForQuery !== text);
  const needsStations = useAppSelector(state => selectIsRelatedWanted(state, 'stations'));
  const needsPlaylists = useAppSelector(state => selectIsRelatedWanted(state, 'playlists'));
  const songs = useAppSelector(({ search }) => search.songs);
  // A joined string is compared by value, so a new `songs` array with the same top genres doesn't
  // restart the effect.
  const genres = useMemo(() => topGenres(songs).join('|'), [songs]);
  const businessType = useAppSelector(
    state => selectOwnBusinessType(state)?.name ?? state.auth.user?.business_type,
  );
  const dispatch = useAppDispatch();

  useEffect(() => {
    if (!isDue || !genres || !(needsStations || needsPlaylists)) return undefined;
    let isWanted = true;
    const showStations = (items: Premades['stations'][]) =>
      isWanted && dispatch(searchActions.setRelatedStations(items));
    const showPlaylists = (items: Premades['playlists'][]) =>
      isWanted && dispatch(searchActions.setRelatedPlaylists(items));
    const names = genres.split('|');
    const loads: Promise<unknown>[] = [];
    if (needsStations) {
      dispatch(searchActions.setRelatedStationsLoading(true));
      // `showStations` may run twice: with the early items, and then with the merged list that
      // replaces them.
      loads.push(fetchRelatedPremadeStations(names, businessType, showStations).then(showStations));
    }
    if (needsPlaylists) {
      dispatch(searchActions.setRelatedPlaylistsLoading(true));
      loads.push(fetchRelatedPremadePlaylists(names, businessType, showPlaylists).then(showPlaylists));
    }
    // Must wait for both kinds. Setting it makes `isDue` false, which runs the cleanup below, and
    // items that arrive after that are dropped.
    void Promise.all(loads).then(() => isWanted && dispatch(searchActions.setRelatedForQuery(text)));
    return () => {
      // The requests go on after a change of the text or an unmount, but their answers no longer
      // reach the store.
      isWanted = false;
    };
  }, [isDue, genres, needsStations, needsPlaylists, businessType, text, dispatch]);
}

/*
 * Opens the playlist named in the URL and draws its page. `useOpenPlaylist` finds out which id to
 * load, starts the loads and reduces the store to one playlist and one status. `PlaylistView`
 * turns these into an error page, a skeleton or the page itself. The page can appear in two steps:
 * first the header with data from the library, then the tracks. What the user may change is
 * decided once in `PlaylistPage` and passed down.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams } from 'react-router';
import { selectUserId } from '../../core/auth/authSelectors';
import { findHeldItem } from '../../core/library/libraryRules';
import {
  selectAllMyPlaylists,
  selectLibraryItemById,
  selectMyPlaylistsLoading,
  selectIsSharedWithMe,
} from '../../core/library/librarySelectors';
import { isGone } from '../../core/pages/leaveIfGone';
import { useDocumentTitle } from '../../core/pages/useDocumentTitle';
import { useWindowReturn } from '../../core/pages/useWindowReturn';
import {
  fetchPlaylist,
  fetchPremadePlaylist,
  refreshPlaylistAndTracks,
} from '../../core/playlists/playlistOperations';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useIsOffline } from '../../core/service/network';
import { hasFailed } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { canOverridePlaylistExplicit } from '../../core/tracks/trackRules';
import { Page404 } from '../../kit/pageParts/Page404';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { useSortableColumns } from '../../library/tracks/sorting/useSortableColumns';
import { ItemLoadError } from '../../kit/pageParts/ItemLoadError';
import { useStoredCopy } from '../mediaPage/useStoredCopy';
import { ExplicitTracksPrompt } from './ExplicitTracksModal';
import { pageStyle, usePlaylistColor } from './playlistColor';
import { PlaylistHeader } from './PlaylistHeader';
import { PlaylistPageSkeleton, PlaylistTracksSkeleton } from './PlaylistPageSkeleton';
import { PlaylistTracksTable } from './PlaylistTracksTable';
import { usePlaylistImportArrival } from './usePlaylistImportArrival';

type PlaylistViewProps = PageProps & {
  /** The id in the URL is that of a pre-made playlist. */
  premade?: boolean;
};

export const PremadePlaylistPage = (props: PlaylistViewProps) => <PlaylistView {...props} premade />;

export function PlaylistView({ container, premade = false }: PlaylistViewProps) {
  const { t } = useTranslation('playlist');
  const { playlistId = '' } = useParams();
  // This `id` can differ from the one in the URL, so everything below uses it and not
  // `playlistId`.
  const { id, isPremade, playlist, isCopy, status, retry } = useOpenPlaylist(playlistId, premade);
  // Held above the keyed page, so the remount for another id doesn't reset it.
  const sort = useSortableColumns();
  const isLoaded = status === 'loaded';
  usePlaylistImportArrival(isLoaded && !isPremade ? id : undefined);
  useDocumentTitle(isLoaded ? playlist?.name : undefined, t('Playlist'));

  // Errors are checked before the playlist, because a library item can be known although its load
  // failed. Checked later, the page would stay on its loading rows.
  if (status === 'gone') return <Page404 />;
  if (status === 'failed') return <ItemLoadError onRetry={retry} />;
  if (!playlist) return <PlaylistPageSkeleton />;
  // The key mounts a new page for each id, so state such as the search text doesn't carry over to
  // the next playlist.
  return (
    <PlaylistPage
      key={id}
      playlist={playlist}
      isLoaded={isLoaded}
      isCopy={isCopy}
      premade={isPremade}
      container={container}
      sort={sort}
    />
  );
}

/**
 * Loads the playlist of the URL. If it is in the library, its header shows at once. For a pre-made playlist, the user's
 * copy is shown if there is one.
 */
function useOpenPlaylist(addressId: string, premade: boolean) {
  const dispatch = useAppDispatch();
  const copyId = useAppSelector(state =>
    premade ? findHeldItem(selectAllMyPlaylists(state), addressId)?.id : undefined,
  );
  // Until the user's playlists are loaded, a copy could still turn up. Loading waits for that, or
  // the pre-made playlist might be fetched first and then replaced.
  const isLibraryAwaited = useAppSelector(state => premade && selectMyPlaylistsLoading(state));
  // If the URL has pre-made id 7 and the user's copy has id 12, playlist 12 is loaded as an
  // ordinary one. Without a copy, 7 is loaded as pre-made.
  const id = copyId ?? addressId;
  const isPremade = premade && !copyId;

  // Empties the store before the new playlist loads and again on leaving. It has to be a layout
  // effect: those run before the effect that starts the load, and before the browser paints, so
  // the previous playlist doesn't show.
  useLayoutEffect(() => {
    const close = () => dispatch(playlistActions.setPlaylist({ playlist: null }));
    close();
    return () => void close();
  }, [dispatch, id]);

  // Keeps the id and not a flag, so that the result for one playlist says nothing about the next.
  const [goneId, setGoneId] = useState<string>();
  const { isCopy, isOutdated, beginLoad } = useStoredCopy();
  const load = () => {
    const endLoad = beginLoad();
    void dispatch(isPremade ? fetchPremadePlaylist(id) : fetchPlaylist(id)).then(outcome => {
      // A failed load arrives as an outcome with an `error`, not as a rejection. `endLoad` is only
      // called after success.
      if (!('error' in outcome)) endLoad();
      else setGoneId(isGone(outcome.error) ? id : undefined);
    });
  };
  const isReady = !isLibraryAwaited;
  // After signing in as another user, the store is empty: load again.
  const userId = useAppSelector(selectUserId);
  useEffect(() => {
    if (isReady) load();
    // oxlint-disable-next-line react/exhaustive-deps -- `load` only depends on `id` and `isPremade`
  }, [isReady, id, isPremade, userId]);
  useEffect(() => {
    if (isOutdated) load();
    // oxlint-disable-next-line react/exhaustive-deps -- only when the network is back
  }, [isOutdated]);

  useWindowReturn(() => void dispatch(refreshPlaylistAndTracks(id)));

  // The id is compared because the first render after a change still finds the previous playlist
  // in the store.
  const open = useAppSelector(({ playlist: { playlist } }) => (playlist?.id === id ? playlist : null));
  // Gives the header something to show during the load. It never makes the status 'loaded', since
  // the tracks are missing.
  const known = useAppSelector(state => {
    const item = isPremade ? undefined : selectLibraryItemById(state, id);
    return item?.type === 'PLAYLIST' ? item : null;
  });
  // Counts only while no playlist is open, so a refresh that fails leaves the shown page in place.
  const isFailed = useAppSelector(
    ({ playlist }) => !playlist.playlist && hasFailed(playlist.loads, 'playlist'),
  );
  let status: 'loading' | 'loaded' | 'failed' | 'gone' = open ? 'loaded' : 'loading';
  if (isFailed) status = goneId === id ? 'gone' : 'failed';
  return { id, isPremade, playlist: open ?? known, isCopy, status, retry: load };
}

type PlaylistPageProps = PageProps & {
  playlist: Playlist | PremadePlaylist;
  /** Whether the tracks are loaded, and not only the playlist's name and cover. */
  isLoaded: boolean;
  /** The downloaded copy is shown, which may lack tracks. */
  isCopy: boolean;
  premade: boolean;
  sort: ReturnType<typeof useSortableColumns>;
};

function PlaylistPage({ playlist, isLoaded, isCopy, premade, container, sort }: PlaylistPageProps) {
  const section = useRef<HTMLElement>(null);
  const color = usePlaylistColor(playlist);
  const isOffline = useIsOffline();
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  const isSharedWithMe = useAppSelector(state => selectIsSharedWithMe(state, playlist));
  const canOverrideExplicit = useAppSelector(({ auth }) => canOverridePlaylistExplicit(auth.user));
  const isOwn = !premade && isSignedIn && playlist.type === 'PLAYLIST' && !isSharedWithMe;
  // Ownership alone isn't enough: offline, the change couldn't be sent, and a stored copy may lack
  // tracks, so positions in it needn't match the playlist.
  const canEdit = isOwn && !isOffline && !isCopy;
  return (
    <section ref={section} style={pageStyle(color)}>
      <PlaylistHeader
        playlist={playlist}
        isLoading={!isLoaded}
        color={color}
        canEdit={canEdit}
        premade={premade}
        container={container}
        sectionContainer={section}
      />
      {isLoaded ? (
        <PlaylistTracksTable
          playlist={playlist}
          canEdit={canEdit}
          premade={premade}
          scrollContainer={container}
          sort={sort}
        />
      ) : (
        <PlaylistTracksSkeleton />
      )}
      {isLoaded && canEdit && canOverrideExplicit && playlist.type === 'PLAYLIST' && (
        <ExplicitTracksPrompt playlist={playlist} />
      )}
    </section>
  );
}

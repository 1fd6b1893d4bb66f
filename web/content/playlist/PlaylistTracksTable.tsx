/*
 * Shows the tracks of a playlist with search, sorting, dragging and playback. Saved and waiting
 * tracks are joined and sorted into `rows`, and the search narrows these to `shownRows`, which the
 * table draws. Sorting only changes the screen until the user saves it; dragging changes the
 * playlist itself, and is only possible while the screen shows the playlist's own order. From the
 * same lists, each row learns where playback starts and what follows.
 */
import { useCallback, useDeferredValue, useMemo, useState, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { requirePermission } from '../../core/auth/permissions';
import { selectIsSharedWithMe } from '../../core/library/librarySelectors';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { KitDivider } from '../../kit/pageParts/KitDivider';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { sortTracks } from '../../library/tracks/sorting/sortTracks';
import type { useSortableColumns } from '../../library/tracks/sorting/useSortableColumns';
import { useIsStreamingDeviceConnected } from '../../library/tracks/rows/previewHooks';
import { SongsTable } from '../../library/tracks/table/SongsTable';
import type { RowSelectionProps } from '../../library/tracks/table/songsTableTypes';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { PlaylistAddTracksSection } from './PlaylistAddTracksSection';
import { moveTrack, saveOrder } from './playlistOrder';
import { withoutSkipped } from './playlistFacts';
import { drawWaitingTrack, findRows } from './playlistRows';
import { PlaylistSong } from './PlaylistSong';
import { PlaylistToolbar } from './PlaylistToolbar';
import './PlaylistTracksTable.css';

const { index, title, artists, genres, bpm, language, styles, releaseYear, liked, time, actions } =
  TRACK_COLUMNS;

const PLAYLIST_TABLE_COLUMNS = [
  index,
  { ...title, minWidth: 130 },
  artists,
  // Beside an open panel, titles need the space more than genres.
  { ...genres, hideBelowWidth: 991, minWidth: 80, collapsePriority: 2 },
  bpm,
  language,
  styles,
  { ...releaseYear, collapsePriority: 1 },
  liked,
  time,
  actions,
];

/** In longer lists, tracks can't be dragged: lists with drag and drop aren't virtualized, so they would be slow. */
const PLAYLIST_DRAG_LIMIT = 150;

type PlaylistTracksTableProps = {
  playlist: Playlist | PremadePlaylist;
  canEdit: boolean;
  premade: boolean;
  scrollContainer?: RefObject<HTMLElement | null>;
  sort: ReturnType<typeof useSortableColumns>;
};

export function PlaylistTracksTable({
  playlist,
  canEdit,
  premade,
  scrollContainer,
  sort: { sortColumn, sortDirection, handleSort, setSortColumn },
}: PlaylistTracksTableProps) {
  const { t } = useTranslation('search');
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  // A stored view other than 'LIST' is drawn as 'COMPACT', the same rule as in the toolbar's
  // switch.
  const view = useAppSelector(state => (state.playlist.view === 'LIST' ? 'LIST' : 'COMPACT'));
  const isMobile = useIsMobile();
  const tracks = useAppSelector(state => state.playlist.tracks);
  const waitingTracks = useAppSelector(state => state.playlist.waitingTracks);
  // Also false for signed-out users: they see all actions, and a click asks them to sign in.
  const isSharedWithMe = useAppSelector(state => selectIsSharedWithMe(state, playlist));
  const [search, setSearch] = useState('');
  const [isSaving, setIsSaving] = useState(false);

  // Waiting tracks are added after the saved ones and sorted along with them. Searching is a
  // separate step below, so typing doesn't sort again.
  const rows = useMemo(
    () => sortTracks([...tracks, ...waitingTracks.map(drawWaitingTrack)], sortColumn, sortDirection),
    [tracks, waitingTracks, sortColumn, sortDirection],
  );
  // Deferred, so that slow rows don't block typing.
  const shownSearch = useDeferredValue(search);
  const shownRows = useMemo(() => findRows(rows, shownSearch), [rows, shownSearch]);

  const isSearching = shownSearch.trim() !== '';
  // A drag reports positions on screen, and `moveTrack` uses them as positions in the playlist.
  // Sorting or searching would make the two differ. Waiting rows count toward the limit: 148 saved
  // and 3 waiting tracks make 151, too many to drag.
  const canDrag = canEdit && !sortColumn && !isSearching && rows.length <= PLAYLIST_DRAG_LIMIT;
  // The order to save. It is taken from `rows` and not from `shownRows`, so a search can't drop
  // tracks from the playlist. Waiting rows are filtered out, as they aren't among the saved
  // tracks; the set compares objects, so sorting has to pass the same ones on.
  const sorted = useMemo(() => {
    if (!sortColumn) return tracks;
    const saved = new Set(tracks);
    return rows.filter(song => saved.has(song));
  }, [sortColumn, rows, tracks]);
  // Saving is offered only if sorting changed something: A, B, C sorted to A, B, C gives false,
  // sorted to B, A, C gives true.
  const isReordered = sorted !== tracks && sorted.some((song, at) => song !== tracks[at]);

  const save = async () => {
    setIsSaving(true);
    // After success the playlist's own order is the sorted one, so the sorting can be cleared. If
    // saving fails, it stays, and the user can try again.
    if (await dispatch(saveOrder(playlist.id, sorted))) setSortColumn(null);
    setIsSaving(false);
  };

  const { id, type, skipExplicit = true } = playlist;
  // Memoized because the rows are: a new object at each render would draw all of them again.
  const rowPlaylist = useMemo(
    () => (type === 'PLAYLIST' ? { id, type, skipExplicit } : undefined),
    [id, type, skipExplicit],
  );
  // Devices can only play a playlist in its own order.
  const playsAsShown = !useIsStreamingDeviceConnected() && sortColumn !== null;
  // Built from the shown rows, so playing from a sorted and searched list continues only with the
  // tracks found. If undefined, a row plays the playlist itself from its `place`.
  const order = useMemo(
    () => (playsAsShown ? withoutSkipped(shownRows, rowPlaylist?.skipExplicit) : undefined),
    [playsAsShown, shownRows, rowPlaylist],
  );
  // `at` counts the drawn rows, `place` the list that is played. If a search in an unsorted
  // playlist finds only its third track, `at` is 0 and `place` is 2. A row missing from that list,
  // such as a waiting track, would give -1 and gets 0. The rows' `canEdit` follows type and
  // sharing only, so it can be true where the table's own is false, for example offline.
  const drawRow = useCallback(
    (song: Track, at: number, selection: RowSelectionProps) => (
      <PlaylistSong
        {...selection}
        song={song}
        index={at}
        view={view}
        playlist={rowPlaylist}
        canEdit={rowPlaylist !== undefined && !isSharedWithMe}
        songs={rows}
        order={order}
        place={Math.max(
          0,
          (order ?? tracks).findIndex(({ id }) => id === song.id),
        )}
      />
    ),
    [view, rowPlaylist, isSharedWithMe, rows, order, tracks],
  );

  return (
    <div className="playlist-tracks">
      <PlaylistToolbar
        playlist={playlist}
        premade={premade}
        searchQuery={search}
        onSearchChange={setSearch}
      />
      <SongsTable
        columns={PLAYLIST_TABLE_COLUMNS}
        storageKey="orvalia:playlist-columns"
        view={view}
        sortColumn={sortColumn}
        sortDirection={sortDirection}
        onSort={handleSort}
        onSave={
          canEdit && isReordered ? () => requirePermission('playlist:edit', () => void save()) : undefined
        }
        isSaving={isSaving}
        showHeader={rows.length > 0}
        stickyHeaderTop={58}
        stickyHeaderInset={30}
        reservedWidth={8} // less than the default: here the column menu is above the last column, not beside it
        // On phones, compact rows also have covers and two lines.
        itemHeight={isMobile && view === 'COMPACT' ? 48 : undefined}
        items={shownRows}
        renderItem={drawRow}
        canDrag={canDrag}
        onReorder={(from, to) =>
          requirePermission('playlist:edit', () => void dispatch(moveTrack(id, from, to)))
        }
        virtualized={!canDrag}
        scrollContainer={scrollContainer}
        enableMultiSelection
        emptyNode={
          isSearching ? (
            <p className="playlist-nothing-found">{t('No results where found for your search')}</p>
          ) : (
            <KitDivider />
          )
        }
      />
      {type === 'PLAYLIST' && canEdit && !isOffline && <PlaylistAddTracksSection />}
    </div>
  );
}

/*
 * Turns the stored entries of a collection into a sortable table. The entries become tracks in
 * their stored order, which are then sorted for the screen. Both orders are kept: rows are drawn
 * from the sorted one, but each also gets its place in the stored one, for playing. The sorting
 * and the state of the load come from the parent.
 */
import { useCallback, useMemo, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { completeTrack } from '../../core/library/trackMarks';
import type { OrderDirection } from '../../core/listTypes';
import { useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { NoTracks } from '../tracks/NoTracks';
import { useIsStreamingDeviceConnected } from '../tracks/rows/previewHooks';
import { sortTracks, type SortKey } from '../tracks/sorting/sortTracks';
import { SongsTable } from '../tracks/table/SongsTable';
import type { RowSelectionProps } from '../tracks/table/songsTableTypes';
import { TRACK_COLUMNS } from '../tracks/trackColumns';
import type { TrackCollection } from './trackCollections';
import { TrackCollectionRow } from './TrackCollectionRow';
import type { CollectionLoad } from './useCollectionLoad';
import './TrackCollectionList.css';

const { index, title, artists, bpm, liked, time, actions } = TRACK_COLUMNS;

/**
 * Kept outside the component, so the table gets the same array on each render.
 */
const TRACK_COLLECTION_COLUMNS = [index, title, artists, bpm, liked, time, actions];

type TrackCollectionListProps = {
  collection: TrackCollection;
  /** The background colour of the page. */
  color: string;
  scrollContainer?: RefObject<HTMLElement | null>;
  /**
   * Null stands for no sorting. The list then plays by its original order.
   */
  sortColumn: SortKey | null;
  sortDirection: OrderDirection;
  onSort: (sortKey: SortKey) => void;
  load: CollectionLoad;
};

export function TrackCollectionList({
  collection: { slice, playlistId, storageKey, advice },
  color,
  scrollContainer,
  sortColumn,
  sortDirection,
  onSort,
  load,
}: TrackCollectionListProps) {
  const { t } = useTranslation('tour');
  const marks = useAppSelector(state => state[slice].items);
  // Keeps the order of the store, in which `originalIndex` counts.
  const tracks = useMemo(() => marks.map(completeTrack), [marks]);
  const songs = useMemo(
    () => sortTracks(tracks, sortColumn, sortDirection),
    [tracks, sortColumn, sortDirection],
  );
  // Streaming devices only know the list's original order, so they can't play it as sorted on screen.
  const isDeviceZone = useIsStreamingDeviceConnected();
  // For b, a, c sorted by title, a click on a plays index 0 of the songs on screen, or index 1 of
  // the playlist when a device is connected.
  const playsAsShown = sortColumn !== null && !isDeviceZone;
  // The parameter `index` is the place on screen and hides the column of that name. The original
  // place is looked up by id, because sorting has changed the index.
  const drawRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <TrackCollectionRow
        {...selection}
        song={song}
        index={index}
        songs={songs}
        playsAsShown={playsAsShown}
        originalIndex={tracks.findIndex(({ id }) => id === song.id)}
        playlistId={playlistId}
      />
    ),
    [songs, playsAsShown, tracks, playlistId],
  );

  // Only an empty list can be loading or failed: `useCollectionLoad` reports 'loaded' as soon as
  // there are items. A refresh therefore keeps the old rows on screen.
  const isLoading = load.status === 'loading';
  const emptyNode =
    load.status === 'failed' ? <LoadError onRetry={load.retry} /> : <NoTracks text={t(advice)} />;
  return (
    <div className={`track-collection-list of-${slice}`} style={{ color }}>
      <SongsTable
        view="LIST"
        columns={TRACK_COLLECTION_COLUMNS}
        storageKey={storageKey}
        sortColumn={sortColumn}
        sortDirection={sortDirection}
        onSort={onSort}
        showHeader={songs.length > 0 || isLoading}
        stickyHeaderTop={58}
        stickyHeaderInset={30}
        items={songs}
        renderItem={drawRow}
        virtualized
        scrollContainer={scrollContainer}
        enableMultiSelection
        loading={isLoading}
        emptyNode={emptyNode}
      />
    </div>
  );
}

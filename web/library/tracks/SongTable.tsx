/*
 * Sorts tracks by the chosen column and draws them as rows of a `SongsTable`. `SongTable` holds
 * the sort state and gives the sorted list both to the table and to each `SongRow`, which passes
 * it on with its own index as the play context. So a new sort order changes the rows and what
 * plays after them together.
 */
import { memo, useCallback, useMemo } from 'react';
import type { Track } from '../../core/tracks/trackTypes';
import { SongView } from './rows/SongView';
import type { TrackRowCells } from './rows/songViewTypes';
import { sortTracks } from './sorting/sortTracks';
import { useSortableColumns } from './sorting/useSortableColumns';
import { SongsTable, type SongsTableProps } from './table/SongsTable';
import { useRowCells } from './table/SongsTableContext';
import type { RowSelectionProps, TableView } from './table/songsTableTypes';
import './SongTable.css';

/**
 * The omitted props are set by `SongTable` itself; `view` is declared again below because the rows
 * need it too.
 */
type SongTableProps = Omit<SongsTableProps<Track>, 'items' | 'renderItem' | 'view'> & {
  tracks: Track[];
  view: TableView;
  hideIndex?: boolean;
};

/** A table of tracks that the user can sort. The tracks play in the order on screen. */
export function SongTable({ tracks, view, hideIndex, ...table }: SongTableProps) {
  const { sortColumn, sortDirection, handleSort } = useSortableColumns();
  const songs = useMemo(
    () => sortTracks(tracks, sortColumn, sortDirection),
    [tracks, sortColumn, sortDirection],
  );
  // The function stays the same until the order, the view or `hideIndex` changes, so other renders
  // of the table don't hand it a new one.
  const drawRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <SongRow {...selection} {...{ song, index, songs, view, hideIndex }} />
    ),
    [songs, view, hideIndex],
  );
  return (
    <div className="song-table">
      <SongsTable
        view={view}
        sortColumn={sortColumn}
        sortDirection={sortDirection}
        onSort={handleSort}
        stickyHeaderTop={58}
        stickyHeaderInset={20}
        items={songs}
        renderItem={drawRow}
        enableMultiSelection
        {...table}
      />
    </div>
  );
}

type SongRowProps = RowSelectionProps & {
  song: Track;
  index: number;
  songs: Track[];
  view: TableView;
  hideIndex?: boolean;
  /** Default: the cells of the table's columns. */
  cells?: TrackRowCells;
};

/** A row of a list that plays in the order on screen. */
export const SongRow = memo(function SongRow({ cells, ...row }: SongRowProps) {
  const { songs, index, selectedTrackIds } = row;
  // Hooks must run on every render, so this is read even if `cells` replaces it.
  const columnCells = useRowCells();
  // A changed selection renders the row again, but keeps this object the same.
  const context = useMemo(() => ({ songs, index }), [songs, index]);
  return (
    <SongView
      {...row}
      {...(cells ?? columnCells)}
      activable
      context={context}
      isMultiSelection={selectedTrackIds.length > 1}
    />
  );
});

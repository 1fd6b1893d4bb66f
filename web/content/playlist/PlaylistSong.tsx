import { memo, useMemo } from 'react';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/store/hooks';
import { isExternalTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { useOfflineDownloadStatus } from '../../library/offline/useOfflineDownloadStatus';
import { SongView } from '../../library/tracks/rows/SongView';
import { SongViewCells } from '../../library/tracks/rows/SongViewCells';
import type { RowPlaylist } from '../../library/tracks/rows/songViewTypes';
import { useRowCells } from '../../library/tracks/table/SongsTableContext';
import type { RowSelectionProps, TableView } from '../../library/tracks/table/songsTableTypes';

type PlaylistSongProps = RowSelectionProps & {
  song: Track;
  index: number;
  view: TableView;
  /** Undefined for a pre-made playlist, whose rows can't be played. */
  playlist?: RowPlaylist;
  canEdit: boolean;
  /** All tracks of the list, to look up the selected ones. */
  songs: Track[];
  /** The tracks as sorted on screen, to play after this one. Undefined: the playlist's own order. */
  order?: Track[];
  /** Index of the track in `order`, or else in the playlist. */
  place: number;
};

export const PlaylistSong = memo(function PlaylistSong({
  order,
  place,
  playlist,
  ...row
}: PlaylistSongProps) {
  const { song, selectedTrackIds } = row;
  const cells = useRowCells();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const isOutside = isExternalTrack(song);
  const playlistId = playlist?.id;

  const download = useMemo(() => ({ type: 'playlist' as const, id: playlistId }), [playlistId]);
  const { isDownloaded, isDownloading } = useOfflineDownloadStatus(song.id, download);

  const context = useMemo(() => {
    if (!playlistId) return undefined;
    if (order) return { songs: order, index: place };
    return { mediaToPlay: { id: playlistId, type: 'playlist' as const }, index: place };
  }, [playlistId, order, place]);

  const fields = useMemo(
    () => (isOutside && !isBrandAdmin ? cells.fields.map(hideUnknown) : cells.fields),
    [isOutside, isBrandAdmin, cells.fields],
  );
  const drawnRow = (
    <SongView
      {...row}
      {...cells}
      fields={fields}
      size={row.view === 'COMPACT' ? 'small' : undefined}
      activable
      visibleGenresLimit={2}
      playlist={playlist}
      context={context}
      isDownloaded={isDownloaded}
      isDownloading={isDownloading}
      isMultiSelection={selectedTrackIds.length > 1}
    />
  );
  // A track that waits for its licence can't be dragged, since it has no position in the playlist yet.
  return isOutside ? (
    <div data-no-drag style={{ display: 'contents' }}>
      {drawnRow}
    </div>
  ) : (
    drawnRow
  );
});

const { BPM, Language, Styles, ReleaseYear, Space } = SongViewCells;

/** While a track waits for its licence, only brand admins see the values of these cells. */
const UNKNOWN: readonly unknown[] = [BPM, Language, Styles, ReleaseYear];
const hideUnknown = <Cell,>(cell: Cell) => (UNKNOWN.includes(cell) ? Space : cell);

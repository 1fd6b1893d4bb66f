/*
 * Draws one row of a collection and decides what playing it starts: the songs on screen or the
 * stored playlist order. Each choice pairs a list with the index that counts in it, so the two
 * must be changed together.
 */
import { memo, useMemo } from 'react';
import { useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { SongView } from '../tracks/rows/SongView';
import { useRowCells } from '../tracks/table/SongsTableContext';
import type { RowSelectionProps } from '../tracks/table/songsTableTypes';

type TrackCollectionRowProps = RowSelectionProps & {
  song: Track;
  index: number;
  /** The list in the order on screen. */
  songs: Track[];
  /** Whether the list plays in the order on screen, instead of its original order. */
  playsAsShown: boolean;
  originalIndex: number;
  playlistId: string;
};

export const TrackCollectionRow = memo(function TrackCollectionRow({
  songs,
  playsAsShown,
  originalIndex,
  playlistId,
  ...row
}: TrackCollectionRowProps) {
  // Read from `row` without taking them out, so the spread below still passes both to `SongView`.
  const { index, selectedTrackIds } = row;
  const view = useAppSelector(({ playlist }) => playlist.view);
  const cells = useRowCells();
  // For b, a, c sorted by title, the row of b has index 1 among the songs, but index 0 in the
  // playlist.
  const context = useMemo(
    () =>
      playsAsShown
        ? { songs, index }
        : { mediaToPlay: { id: playlistId, type: 'playlist' as const }, index: originalIndex },
    [playsAsShown, songs, index, playlistId, originalIndex],
  );
  const playlist = useMemo(() => ({ id: playlistId, type: 'PLAYLIST' }), [playlistId]);
  return (
    <SongView
      {...row}
      {...cells}
      activable
      view={view === 'COMPACT' ? 'COMPACT' : 'LIST'}
      playlist={playlist}
      context={context}
      songs={songs}
      isMultiSelection={selectedTrackIds.length > 1}
    />
  );
});

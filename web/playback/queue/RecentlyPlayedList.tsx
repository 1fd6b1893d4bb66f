/*
 * Lists the played tracks and lets the user start one again. A replay goes through the queue: the
 * track is added, moved to the front and played from there, so the tracks that were waiting stay
 * behind it.
 */
import { memo, useEffect } from 'react';
import { TRACK_ROW_INDEX } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import type { Track } from '../../core/tracks/trackTypes';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import { reorderQueue } from '../state/playerChanges';
import { putIntoQueue } from './changeQueue';
import { getRecentlyPlayedTracks, playFromQueue } from './queueOperations';
import { QueueItemMenu } from './QueueItemMenu';
import { getQueueRowKey } from './queueRows';
import { QueueSongRow } from './QueueSongRow';
import './RecentlyPlayedList.css';
import { RowMenuButton } from './RowMenuButton';
import { useEnterAnimation } from './useEnterAnimation';

/** Plays the track again. Then the queue continues. */
const playAgain =
  (track: Track): AppThunk =>
  (dispatch, getState) => {
    if (isRemotePlaybackActive(getState())) return;
    // False means that nothing was added. Going on would move and start some other track from the
    // end of the queue.
    if (!dispatch(putIntoQueue([track]))) return;
    // The state is read again because the queue has just grown. With three tracks waiting before,
    // the new one is at index 3 and moves to 0.
    dispatch(reorderQueue({ from: getState().player.queue.length - 1, to: 0 }));
    void dispatch(playFromQueue(0));
  };

/** What played before, newest first. Loads the history each time its tab is opened. */
export const RecentlyPlayedList = memo(function RecentlyPlayedList({ active }: { active: boolean }) {
  const dispatch = useAppDispatch();
  // Reversed outside the selector: a new array from inside it would count as a change after every
  // action. The store's own array keeps its order.
  const tracks = useAppSelector(({ player }) => player.lastPlayedTracks).toReversed();
  const entered = useEnterAnimation(tracks.map(getQueueRowKey));
  useEffect(() => {
    if (active) void dispatch(getRecentlyPlayedTracks());
  }, [dispatch, active]);

  return tracks.map((song, index) => {
    const id = getQueueRowKey(song);
    return (
      <QueueItemMenu key={id} track={song} queueAction="add">
        <div
          className={`recently-played-item ${entered.has(id) ? 'recently-played-item--enter' : ''}`}
          {...{ [TRACK_ROW_INDEX]: index }}
        >
          <QueueSongRow
            song={song}
            onActivate={() => dispatch(playAgain(song))}
            extra={<RowMenuButton track={song} queueAction="add" />}
          />
        </div>
      </QueueItemMenu>
    );
  });
});

import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { TRACK_ROW_INDEX } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { DragList } from '../../kit/lists/DragList';
import { useListSelection } from '../../kit/lists/listSelection';
import { VirtualList } from '../../kit/lists/VirtualList';
import { reorderQueue } from '../state/playerChanges';
import type { QueuedTrack } from '../state/playerTypes';
import { pressEntry } from './queueOperations';
import { QueueItemMenu } from './QueueItemMenu';
import './QueueList.css';
import { getQueueRowKey, QUEUE_DRAG_LIMIT, QUEUE_ROW_HEIGHT } from './queueRows';
import { QueueSongRow } from './QueueSongRow';
import { RowMenuButton } from './RowMenuButton';

/** What plays next. `scroller` is the panel around it. */
export function QueueList({ scroller }: { scroller: RefObject<HTMLElement | null> }) {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const queue = useAppSelector(({ player }) => player.queue);
  const selection = useListSelection(queue, getQueueRowKey);
  const selectedQueueIds = selection.selectedIds.map(Number);
  const isSingle = selectedQueueIds.length === 1;

  const renderRow = (song: QueuedTrack, index: number) => {
    const id = getQueueRowKey(song);
    const classes = [
      'queue-item-wrapper',
      selection.selectedIdsSet.has(id) && 'selected',
      (isSingle || selection.isRangeStart(index, id)) && 'is-range-start',
      (isSingle || selection.isRangeEnd(index, id)) && 'is-range-end',
    ];
    return (
      <QueueItemMenu key={id} track={song} selectedQueueIds={selectedQueueIds} queueAction="remove">
        <div
          role="presentation"
          className={classes.filter(Boolean).join(' ')}
          {...{ [TRACK_ROW_INDEX]: index }}
          onClick={event => selection.handleSelection(event, index, id)}
        >
          <QueueSongRow
            song={song}
            onActivate={() => void dispatch(pressEntry(song))}
            extra={<RowMenuButton track={song} queueAction="remove" />}
          />
        </div>
      </QueueItemMenu>
    );
  };

  return (
    <section className="queue-list" ref={selection.listRef}>
      {queue.length > 0 && <h3 className="playing-section-title">{t('Next')}</h3>}
      {queue.length <= QUEUE_DRAG_LIMIT ? (
        <DragList item=".queue-item-wrapper" onMove={(from, to) => dispatch(reorderQueue({ from, to }))}>
          {queue.map(renderRow)}
        </DragList>
      ) : (
        <VirtualList
          items={queue}
          itemHeight={QUEUE_ROW_HEIGHT}
          getKey={getQueueRowKey}
          renderItem={renderRow}
          scrollElement={scroller}
        />
      )}
    </section>
  );
}

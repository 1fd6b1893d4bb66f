/*
 * Shows the queue and the playback history as two tabs of one layout. QueuePanel holds the
 * selected tab and one ref for each scroll container, and history can be chosen only while the
 * store holds played tracks. Queue shows either an empty state or the current track with the list
 * below it, and hands its container on to that list.
 */
import { useRef, useState, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import { Tooltip } from '../../kit/hints/Tooltip';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { NowPlayingLayout } from '../rightPanel/NowPlayingLayout';
import { QueueList } from './QueueList';
import { QueueNowPlaying } from './QueueNowPlaying';
import './QueuePanel.css';
import { RecentlyPlayedList } from './RecentlyPlayedList';

/** What plays now and next, and what played before. */
export function QueuePanel() {
  const { t } = useTranslation(['playingBar', 'home', 'search']);
  const hasHistory = useAppSelector(({ player }) => player.lastPlayedTracks.length > 0);
  const [tab, setTab] = useState('queue');
  const isHistory = tab === 'history';
  // Covers a history that empties while its tab is open. React renders again at once with the
  // queue tab, and there the condition is false, so this can't loop.
  if (isHistory && !hasHistory) setTab('queue');
  const queue = useRef<HTMLDivElement>(null);
  const history = useRef<HTMLDivElement>(null);
  // Until the new key is set, isHistory describes the tab that is being left, so its container is
  // the one that scrolls.
  const choose = (key: string) => {
    // The old tab scrolls back to its top while it is still visible: hidden elements can't be scrolled.
    (isHistory ? history : queue).current?.scrollTo({ top: 0 });
    setTab(key);
  };
  return (
    <NowPlayingLayout
      id={ANCHORS.queueSection}
      segmented={{
        activeKey: tab,
        items: [
          { key: 'queue', label: t('Queue'), children: <Queue scroller={queue} /> },
          {
            key: 'history',
            label: (
              <Tooltip title={!hasHistory && t('No recent activity', { ns: 'search' })}>
                <span>{t('Recently played', { ns: 'home' })}</span>
              </Tooltip>
            ),
            disabled: !hasHistory,
            children: (
              <div className="queue-panel" ref={history}>
                <RecentlyPlayedList active={isHistory} />
              </div>
            ),
          },
        ],
        onChange: choose,
      }}
    />
  );
}

function Queue({ scroller }: { scroller: RefObject<HTMLDivElement | null> }) {
  const { t } = useTranslation('playingBar');
  // Both must be missing: a last track with nothing after it still gets its row.
  const isEmpty = useAppSelector(({ player }) => !player.currentTrack && player.queue.length === 0);
  return (
    <div className="queue-panel" ref={scroller}>
      {isEmpty ? (
        <EmptyState icon={<MusicIcon size={48} />} title={t('No song playing')} />
      ) : (
        <>
          <QueueNowPlaying />
          <QueueList scroller={scroller} />
        </>
      )}
    </div>
  );
}

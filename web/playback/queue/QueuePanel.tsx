import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/anchors';
import { useAppSelector } from '../../core/hooks';
import { Tooltip } from '../../kit/base/hints/Tooltip';
import { EmptyState } from '../../kit/base/pageParts/EmptyState';
import { MusicIcon } from '../../kit/base/icons/mediaIcons';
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
  if (isHistory && !hasHistory) setTab('queue');
  return (
    <NowPlayingLayout
      id={ANCHORS.queueSection}
      segmented={{
        activeKey: tab,
        items: [
          { key: 'queue', label: t('Queue'), children: <Queue /> },
          {
            key: 'history',
            label: (
              <Tooltip title={!hasHistory && t('No recent activity', { ns: 'search' })}>
                <span>{t('Recently played', { ns: 'home' })}</span>
              </Tooltip>
            ),
            disabled: !hasHistory,
            children: (
              <div className="queue-panel">
                <RecentlyPlayedList active={isHistory} />
              </div>
            ),
          },
        ],
        onChange: setTab,
      }}
    />
  );
}

function Queue() {
  const { t } = useTranslation('playingBar');
  const isSilent = useAppSelector(({ player }) => !player.currentTrack && player.queue.length === 0);
  const scroller = useRef<HTMLDivElement>(null);
  return (
    <div className="queue-panel" ref={scroller}>
      {isSilent ? (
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

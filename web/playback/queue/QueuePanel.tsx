import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/anchors';
import { useAppSelector } from '../../core/hooks';
import { EmptyState } from '../../kit/base/pageParts/EmptyState';
import { MusicIcon } from '../../kit/base/icons/mediaIcons';
import { NowPlayingLayout } from '../rightPanel/NowPlayingLayout';
import { QueueList } from './QueueList';
import { QueueNowPlaying } from './QueueNowPlaying';
import './QueuePanel.css';
import { RecentlyPlayedList } from './RecentlyPlayedList';

/** What plays now and next, and what played before. */
export function QueuePanel() {
  const { t } = useTranslation(['playingBar', 'home']);
  const isSilent = useAppSelector(({ player }) => !player.currentTrack && player.queue.length === 0);
  const hasHistory = useAppSelector(({ player }) => player.lastPlayedTracks.length > 0);
  const [tab, setTab] = useState('queue');
  const [wasHistoryOpened, setWasHistoryOpened] = useState(false);
  const isHistory = tab === 'history';
  if (isHistory && !hasHistory) setTab('queue');
  const scroller = useRef<HTMLDivElement>(null);

  const choose = (chosen: string) => {
    setTab(chosen);
    if (chosen === 'history') setWasHistoryOpened(true);
    scroller.current?.scrollTo(0, 0);
  };
  return (
    <NowPlayingLayout
      id={ANCHORS.queueSection}
      segmented={{
        activeKey: tab,
        items: [
          { key: 'queue', label: t('Queue') },
          { key: 'history', label: t('Recently played', { ns: 'home' }), disabled: !hasHistory },
        ],
        onChange: choose,
      }}
    >
      <div className="queue-panel" ref={scroller}>
        <div hidden={isHistory}>
          {isSilent ? (
            <EmptyState icon={<MusicIcon size={48} />} title={t('No song playing')} />
          ) : (
            <>
              <QueueNowPlaying />
              <QueueList scroller={scroller} />
            </>
          )}
        </div>
        {/* Once there, each tab keeps its state. */}
        {wasHistoryOpened && (
          <div hidden={!isHistory}>
            <RecentlyPlayedList active={isHistory} />
          </div>
        )}
      </div>
    </NowPlayingLayout>
  );
}

import { useTranslation } from 'react-i18next';
import { MoreIcon } from '../../kit/icons/actionIcons';
import type { QueuedTrack } from '../state/playerTypes';
import { QueueItemMenu } from './QueueItemMenu';
import './RowMenuButton.css';

type RowMenuButtonProps = { track: QueuedTrack; queueAction?: 'remove' | 'add' };

/** Opens the menu of a row on touch screens and with the keyboard, which have no right click. */
export function RowMenuButton({ track, queueAction }: RowMenuButtonProps) {
  const { t } = useTranslation('order');
  return (
    <QueueItemMenu track={track} queueAction={queueAction} trigger={['click']}>
      <button
        type="button"
        className="queue-song-menu"
        aria-label={`${t('More options for')} ${track.title}`}
        aria-haspopup="menu"
      >
        <MoreIcon size={20} />
      </button>
    </QueueItemMenu>
  );
}

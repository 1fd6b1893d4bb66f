import { useTranslation } from 'react-i18next';
import { Tooltip } from '../../../kit/base/hints/Tooltip';
import { MoreIcon } from '../../../kit/base/icons/actionIcons';
import { SongMenu, type SongMenuProps } from './SongMenu';

/** The button with three dots of a row. */
export function TrackActionsButton(menu: SongMenuProps) {
  const { t } = useTranslation('order');
  const label = `${t('More options for')} ${menu.track.title}`;
  return (
    <SongMenu {...menu} trigger={['click']}>
      <Tooltip title={label}>
        <button type="button" className="song-more" aria-label={label} aria-haspopup="menu">
          <MoreIcon size={20} />
        </button>
      </Tooltip>
    </SongMenu>
  );
}

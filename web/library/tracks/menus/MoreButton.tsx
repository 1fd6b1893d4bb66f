/*
 * Draws an icon button that announces a menu for a track. It attaches no click handler, so opening
 * the menu is left to the elements around it.
 */
import { useTranslation } from 'react-i18next';
import type { Track } from '../../../core/tracks/trackTypes';
import { Tooltip } from '../../../kit/base/hints/Tooltip';
import { MoreIcon } from '../../../kit/base/icons/actionIcons';

export type MoreButtonProps = { track: Track; className?: string; size?: number };

export function MoreButton({ track, className = 'circle-menu', size = 18 }: MoreButtonProps) {
  const { t } = useTranslation('order');
  // The title comes after the translated words in every language.
  const label = `${t('More options for')} ${track.title}`;
  return (
    <Tooltip title={label}>
      <button type="button" className={className} aria-label={label} aria-haspopup="menu">
        <MoreIcon size={size} />
      </button>
    </Tooltip>
  );
}

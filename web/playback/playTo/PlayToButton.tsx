import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { selectZones } from '../../core/zones/zonesSelectors';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { IconButton } from '../../kit/base/buttons/IconButton';
import { Icon, type IconProps } from '../../kit/base/icons/Icon';
import { ZonesIcon } from '../../kit/base/icons/navigationIcons';
import { playOnRemoteZones, useRemotePlayTargets } from './playTo';

type PlayToButtonProps = {
  mediaToPlay: MediaContext;
  mediaName?: string;
  coverImage?: string | null;
  size?: number;
  className?: string;
};

/** Sends the media to zones that play on a device; nothing when there is none. */
export function PlayToButton({
  mediaToPlay,
  mediaName,
  coverImage,
  size = 14,
  className = '',
}: PlayToButtonProps) {
  const { t } = useTranslation('zones');
  const { zoneLabelPlural } = useLabelPreferences();
  const { remoteZones, singleTarget, hasRemoteTargets } = useRemotePlayTargets();
  const allZones = useAppSelector(selectZones);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const dispatch = useAppDispatch();
  if (!hasRemoteTargets) return null;
  return (
    <IconButton
      label={singleTarget ? t('Play on {{zone}}', { zone: singleTarget.name }) : t('Play to…')}
      icon={<ZonesIcon size={size} />}
      className={`circle-play-to ${className}`}
      onClick={event => {
        event.stopPropagation();
        playOnRemoteZones({
          dispatch,
          mediaToPlay,
          mediaName,
          coverImage,
          remoteZones,
          allZones,
          isBrandAdmin,
          zoneLabelPlural,
        });
      }}
    />
  );
}

/** Stands beside "Play to…" in menus: a speaker beside a small screen. */
export const PlayToIcon = ({ className = '', ...props }: IconProps) => (
  <Icon className={`hoverable-icon ${className}`} {...props}>
    <rect x="3" y="5" width="11" height="8.5" rx="2" />
    <path d="M6 17h5M8.500 13.500V17" />
    <rect className="icon-body" x="16" y="8" width="5.500" height="11" rx="1.800" />
    <path d="M18.750 15.500v.1" />
  </Icon>
);

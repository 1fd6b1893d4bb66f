import type { MediaContext } from '../../core/zones/zoneTypes';
import { IconButton } from '../../kit/buttons/IconButton';
import { Icon, type IconProps } from '../../kit/icons/Icon';
import { ZonesIcon } from '../../kit/icons/navigationIcons';
import { usePlayTo } from './usePlayTo';

type PlayToButtonProps = {
  mediaToPlay: MediaContext;
  mediaName?: string;
  coverImage?: string | null;
  size?: number;
  className?: string;
};

/** Sends media to zones with a device. Renders nothing if there is none. */
export function PlayToButton({
  mediaToPlay,
  mediaName,
  coverImage,
  size = 14,
  className = '',
}: PlayToButtonProps) {
  const playTo = usePlayTo({ mediaToPlay, mediaName, coverImage });
  if (!playTo) return null;
  return (
    <IconButton
      label={playTo.label}
      icon={<ZonesIcon size={size} />}
      className={`circle-play-to ${className}`}
      onClick={event => {
        event.stopPropagation();
        playTo.play();
      }}
    />
  );
}

/** The icon of "Play to…": a speaker beside a small screen. */
export const PlayToIcon = ({ className = '', ...props }: IconProps) => (
  <Icon className={`hoverable-icon ${className}`} {...props}>
    <rect x="3" y="5" width="11" height="8.5" rx="2" />
    <path d="M6 17h5M8.500 13.500V17" />
    <rect className="icon-body" x="16" y="8" width="5.500" height="11" rx="1.800" />
    <path d="M18.750 15.500v.1" />
  </Icon>
);

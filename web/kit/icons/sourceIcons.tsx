/*
 * Chooses the icon for a media type or for the source of playback. Both functions accept any
 * string or `undefined` and fall back to `MusicIcon`, so callers needn't check the value first.
 */
import { AppConfig } from '../../core/config';
import type { AuthorizedMediaType } from '../../core/zones/zoneTypes';
import { SonosLogo } from './brandIcons';
import type { IconProps } from './Icon';
import { ClockIcon, MusicIcon, PlaylistIcon, StationIcon } from './mediaIcons';
import { DesktopIcon, PhoneIcon, StreamingDeviceIcon, WebIcon } from './playerIcons';

/**
 * `Record` makes the compiler demand an icon for each `AuthorizedMediaType`.
 */
const MEDIA_ICONS: Record<AuthorizedMediaType, typeof MusicIcon> = {
  station: StationIcon,
  playlist: PlaylistIcon,
  schedule: ClockIcon,
};

export function mediaTypeIcon(type: string | undefined, props: IconProps = { size: 16 }) {
  // The wider type allows a lookup with any string and makes a miss `undefined`, which the
  // fallback below relies on.
  const icons: Partial<Record<string, typeof MusicIcon>> = MEDIA_ICONS;
  const MediaIcon = icons[type ?? ''] ?? MusicIcon;
  return <MediaIcon {...props} />;
}

/** The icon of the device or application on which a zone plays. `large` is for badges. */
export function playingSourceIcon(source: string | undefined, large = false) {
  const size = large ? 20 : 16;
  switch (source) {
    case 'web':
      return <WebIcon size={size} />;
    case 'mobile':
      return <PhoneIcon size={size} />;
    case AppConfig.DESKTOP_TAG:
      return <DesktopIcon size={size} />;
    case 'devodoZu':
    case 'dudezid':
      return <StreamingDeviceIcon size={size} />;
    case 'sonos':
      // The logo is used only for badges, and gets no `size`.
      return large ? <SonosLogo /> : <MusicIcon size={size} />;
    default:
      return <MusicIcon size={size} />;
  }
}

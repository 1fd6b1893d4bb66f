import { AppConfig } from '../../../core/config';
import { SonosLogo } from './brandIcons';
import type { IconProps } from './Icon';
import { ClockIcon, MusicIcon, PlaylistIcon, StationIcon } from './mediaIcons';
import { DesktopIcon, PhoneIcon, StreamingDeviceIcon, WebIcon } from './playerIcons';

/** Of "station", "playlist", "schedule" or any other type. */
export function mediaTypeIcon(type: string | undefined, props: IconProps = { size: 16 }) {
  switch (type) {
    case 'station':
      return <StationIcon {...props} />;
    case 'playlist':
      return <PlaylistIcon {...props} />;
    case 'schedule':
      return <ClockIcon {...props} />;
    default:
      return <MusicIcon {...props} />;
  }
}

/** What a zone plays on; `large` is the form for badges. */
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
      return large ? <SonosLogo /> : <MusicIcon size={size} />;
    default:
      return <MusicIcon size={size} />;
  }
}

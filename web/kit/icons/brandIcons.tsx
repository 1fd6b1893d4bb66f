/*
 * Draws the marks of music services; the two icons share the frame of `Icon`, while the Sonos logo
 * is styled text without properties.
 */
import { Icon, type IconProps } from './Icon';

export const SpotifyIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="9" />
    <path d="M7.2 9.4c3.400-1 7-.7 9.800.9M7.700 12.500c2.800-.7 5.700-.4 8.100.9M8.200 15.400c2.200-.5 4.400-.3 6.300.8" />
  </Icon>
);

/**
 * Bars 3 wide stand 3.75 apart, which leaves gaps of 0.75. Butt caps keep their feet level at
 * 18.5.
 */
export const DeezerIcon = (props: IconProps) => (
  <Icon {...props}>
    <path
      strokeWidth="3"
      strokeLinecap="butt"
      d="M4.500 18.500v-4M8.250 18.500V12M12 18.500v-9M15.750 18.500V12M19.500 18.500v-13"
    />
  </Icon>
);

/** The logo of Sonos is its name. */
export const SonosLogo = () => <span className="sonos-logo">SONOS</span>;

/*
 * Draws line icons from a few SVG shapes each, inside the shared `Icon`, which gets the caller's
 * props unchanged. The shapes are laid out around the point 12, 12, so a new icon should use the
 * same grid to match the others in size and position.
 */
import { Icon, type IconProps } from '../../kit/icons/Icon';

export const MenuIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4 7h16M4 12h16M4 17h16" />
  </Icon>
);

export const XIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M5 4.5h3.5l10.5 15h-3.5zM18.5 4.5l-5.7 6.3M5.5 19.5l5.7-6.3" />
  </Icon>
);

/**
 * `M7.7 7.5v.1` is a stroke of only a tenth of a unit: it makes the dot on the "i".
 */
export const LinkedInIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="3.5" y="3.5" width="17" height="17" rx="3" />
    <path d="M7.7 10.5v6M7.7 7.5v.1M11.5 16.5v-6M11.5 13c0-3.3 5-3.3 5 0v3.5" />
  </Icon>
);

export const InstagramIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="3.5" y="3.5" width="17" height="17" rx="5" />
    <circle cx="12" cy="12" r="3.8" />
    <path d="M16.7 7.3v.1" />
  </Icon>
);

/**
 * The triangle spans 9.3 to 14.7 in height, so its middle is at 12, like that of the frame (5.5 to
 * 18.5). Its class sets it apart from the outlined shapes.
 */
export const YouTubeIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="3" y="5.5" width="18" height="13" rx="4" />
    <path className="icon-solid" d="m10.3 9.3 4.7 2.7-4.7 2.7z" />
  </Icon>
);

export const FacebookIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M16.5 4H15a3.5 3.5 0 0 0-3.5 3.5V20.5M8 12h7.5" />
  </Icon>
);

export const PinterestIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8.5" />
    <path d="m10 19.5 2.3-9M9 12.5c-1.6-3.5 1-5.5 3.5-5.5 2.8 0 4.3 2.2 3.6 4.8-.9 3.2-4 3.5-4.9 1.7" />
  </Icon>
);

export const AppleIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M12 8c-1.5-1-4-1.2-5.5.8-2 2.7-.8 7.7 2 10.4 1 .9 2.3-.2 3.5-.2s2.5 1.1 3.5.2c1-.9 1.8-2.1 2.3-3.5-2.6-1.2-2.6-4.8-.1-6C16.3 7.6 13.5 7 12 8zM12 7.5c0-2 1-3.5 3-4" />
  </Icon>
);

/**
 * The eyes are two very short strokes, 1.5 units to either side of the middle at 12.
 */
export const PenguinIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M8.5 12V8a3.5 3.5 0 0 1 7 0v4c2 2 2.5 4 2.5 6.5H6C6 16 6.5 14 8.5 12zM10.5 8v.1M13.5 8v.1M10.7 10.7h2.6l-1.3 1.2z" />
  </Icon>
);

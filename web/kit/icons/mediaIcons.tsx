/*
 * Draws the icons for kinds of music and for the ways to lay out a list. All of them are stateless
 * shapes in the frame of `Icon`, which applies the size, class and style of the caller.
 */
import { Icon, type IconProps } from './Icon';

export const StationIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <circle className="icon-body" cx="12" cy="12" r="3" />
  </Icon>
);

/**
 * The note's head ends at 15.8 + 2.2 = 18, exactly where its stem is; move them together.
 */
export const PlaylistIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4 6.5h11M4 11h8M4 15.5h5M18 6v9.5" />
    <circle className="icon-body" cx="15.8" cy="16.5" r="2.2" />
  </Icon>
);

export const ClockIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <path d="M12 7.5V12l3 2" />
  </Icon>
);

/** Also for music from an unknown source. */
export const MusicIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle className="icon-body" cx="7" cy="17" r="2.5" />
    <circle className="icon-body" cx="17" cy="15" r="2.5" />
    <path d="M9.5 17V6.5l10-2V15" />
  </Icon>
);

/**
 * The strokes of 0.1 units are the dots before the rows, so their size follows `strokeWidth`.
 */
export const ListViewIcon = (props: IconProps) => (
  <Icon {...props}>
    <path strokeWidth="2" d="M9 6.5h11M9 12h11M9 17.5h11M4.5 6.5v.1M4.5 12v.1M4.5 17.5v.1" />
  </Icon>
);

export const CompactViewIcon = (props: IconProps) => (
  <Icon {...props}>
    <path strokeWidth="2" d="M4.5 6.5h15M4.5 12h15M4.5 17.5h15" />
  </Icon>
);

/**
 * Squares of 6 units at 4.5 and 13.5 leave a gap of 3 around the centre, 12.
 */
export const GridViewIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect className="icon-body" x="4.5" y="4.5" width="6" height="6" rx="1.5" />
    <rect className="icon-body" x="13.5" y="4.5" width="6" height="6" rx="1.5" />
    <rect className="icon-body" x="4.5" y="13.5" width="6" height="6" rx="1.5" />
    <rect className="icon-body" x="13.5" y="13.5" width="6" height="6" rx="1.5" />
  </Icon>
);

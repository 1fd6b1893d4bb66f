/*
 * Draws line icons for arrows, states and everyday objects. Each component spreads its props into
 * the shared `Icon`, adds only its own shapes as children, and keeps no state. The shapes share
 * one coordinate space with its middle around 12, 12.
 */
import { Icon, type IconProps } from './Icon';

export const CaretDownIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m7 10 5 5 5-5" />
  </Icon>
);

export const CaretUpIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m7 14 5-5 5 5" />
  </Icon>
);

/**
 * Mirrors `ChevronRightIcon` around x = 12: the ends at 14.5 become 9.5, and the tip at 8.5
 * becomes 15.5. Change both together, or the pair looks uneven.
 */
export const ChevronLeftIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m14.5 6-6 6 6 6" />
  </Icon>
);

export const ChevronRightIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m9.5 6 6 6-6 6" />
  </Icon>
);

/**
 * The shaft ends at the tip, 4.5, 12. `m0 0` starts the upper stroke there, and `m-6 6` returns
 * there from 10.5, 6 for the lower one.
 */
export const ArrowLeftIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M19.5 12h-15m0 0 6-6m-6 6 6 6" />
  </Icon>
);

export const LockIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect className="icon-body" x="5" y="10.5" width="14" height="9.5" rx="2.5" />
    <path d="M8 10.5V8a4 4 0 0 1 8 0v2.5" />
  </Icon>
);

/**
 * Has the same body as `LockIcon`, so that switching between them moves nothing. The shackle ends
 * at 15.6, 6.3 instead of coming down to the body at y = 10.5.
 */
export const UnlockIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect className="icon-body" x="5" y="10.5" width="14" height="9.5" rx="2.5" />
    <path d="M8 10.5V8a4 4 0 0 1 7.6-1.7" />
  </Icon>
);

export const GlobeIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <path d="M4 12h16M12 4c5 5 5 11 0 16M12 4c-5 5-5 11 0 16" />
  </Icon>
);

/**
 * Turned around y = 12 this is `NoticeIcon`: the stroke from 11.3 to 15.8 becomes 8.2 to 12.7.
 */
export const InfoIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <path d="M12 11.3v4.5M12 8.2v.1" />
  </Icon>
);

/** For states that need an explanation, but are no errors. */
export const NoticeIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <path d="M12 8.2v4.5M12 15.7v.1" />
  </Icon>
);

export const LightBulbIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M9.5 17.5v-1.8c-2-1-3.2-2.7-3.2-4.9a5.7 5.7 0 0 1 11.4 0c0 2.2-1.2 3.9-3.2 4.9v1.8zM10 20.5h4" />
  </Icon>
);

export const WarningIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M12 4.5 3.5 19h17zM12 10v4.3M12 16.7v.1" />
  </Icon>
);

export const CardIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="3.5" y="6" width="17" height="12" rx="2.5" />
    <path d="M3.5 10.5h17" />
  </Icon>
);

export const CalendarIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="4" y="5.5" width="16" height="14.5" rx="2.5" />
    <path d="M4 10h16M8.5 3.5v4M15.5 3.5v4" />
  </Icon>
);

export const MailIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect className="icon-body" x="3.5" y="5.5" width="17" height="13" rx="2.5" />
    <path d="m4.5 8 7.5 5.5L19.5 8" />
  </Icon>
);

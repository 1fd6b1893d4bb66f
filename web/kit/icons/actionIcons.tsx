/*
 * Draws the icons of buttons and menu items that act on something, such as adding, liking, sharing
 * or closing. The components hold no state: they hand their properties to `Icon`, which makes the
 * `svg` with its size and classes, and supply only the shapes inside its 24-unit box. The classes
 * `icon-solid` and `icon-body` mark shapes for the style sheet. A property written after the
 * spread is fixed, as `active` is in `BannedIcon`; one written before it is only a default.
 */
import { Icon, type IconProps } from './Icon';

export const PlusIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M12 5v14M5 12h14" />
  </Icon>
);

export const MinusIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M5 12h14" />
  </Icon>
);

/**
 * The same component under a second name, so a change to the plus sign shows in both places.
 */
export const AddIcon = PlusIcon;

export const AddCircleIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <path d="M12 8.5v7M8.5 12h7" />
  </Icon>
);

export const CheckIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m5 12.5 4.5 4.5L19 7.5" />
  </Icon>
);

/**
 * Circle and tick are one path. With `evenodd` the tick becomes a hole in the circle, so the
 * background shows through it and no second colour is needed.
 */
export const CheckCircleIcon = (props: IconProps) => (
  <Icon {...props}>
    <path
      className="icon-solid"
      fillRule="evenodd"
      d="M12 3.2a8.8 8.8 0 1 0 0 17.6 8.8 8.8 0 0 0 0-17.6zm4.9 6.6-5.5 5.9a.85.85 0 0 1-1.2 0l-2.9-2.9a.85.85 0 0 1 1.2-1.2l2.3 2.3 4.9-5.3a.85.85 0 0 1 1.2 1.2z"
    />
  </Icon>
);

export const HeartIcon = (props: IconProps) => (
  <Icon {...props}>
    <path
      className="icon-body"
      d="M12 19.5C6.5 15.7 4 13 4 9.7a4.2 4.2 0 0 1 8-1.9 4.2 4.2 0 0 1 8 1.9c0 3.3-2.5 6-8 9.8z"
    />
  </Icon>
);

/**
 * The circle crosses the diagonal at about 6.34 (12 - 8 × 0.707), so a line starting at 6.5 meets
 * the outline without sticking out.
 */
export const BanIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <path d="m6.5 6.5 11 11" />
  </Icon>
);

/** A filled circle with a diagonal gap. Filled, so that it is as easy to see as the heart of liked tracks. */
export const BannedIcon = (props: IconProps) => (
  <Icon {...props} active>
    <path className="icon-solid" d="M6.87 4.61a9 9 0 0 1 12.52 12.52zM17.13 19.39A9 9 0 0 1 4.61 6.87z" />
  </Icon>
);

export const AddToQueueIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4 6.5h16M4 12h9M4 17.5h7M17.5 12.5v7M14 16h7" />
  </Icon>
);

export const TrashIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4.5 7h15M9.5 7V4.5h5V7M6.5 7l.8 12.5h9.4L17.5 7M10 10.5V16M14 10.5V16" />
  </Icon>
);

export const EditIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m4.5 19.5 1-4.5L16 4.5 19.5 8 9 18.5zM13.5 7l3.5 3.5" />
  </Icon>
);

export const CameraIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4 8.5h3.5L9.3 6h5.4l1.8 2.5H20v10H4z" />
    <circle cx="12" cy="13.2" r="3" />
  </Icon>
);

export const MoreIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle className="icon-solid" cx="5.5" cy="12" r="1.7" />
    <circle className="icon-solid" cx="12" cy="12" r="1.7" />
    <circle className="icon-solid" cx="18.5" cy="12" r="1.7" />
  </Icon>
);

/**
 * The lines stop at the circles instead of running to their centres, since they would be visible
 * inside unfilled circles. Both ends are about 2.53 units from a centre, for a radius of 2.5.
 */
export const ShareIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle className="icon-body" cx="17" cy="6" r="2.5" />
    <circle className="icon-body" cx="6.5" cy="12" r="2.5" />
    <circle className="icon-body" cx="17" cy="18" r="2.5" />
    <path d="m8.7 10.75 6.1-3.5M8.7 13.25l6.1 3.5" />
  </Icon>
);

export const ExternalLinkIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M10.5 5H7a2.5 2.5 0 0 0-2.5 2.5V17A2.5 2.5 0 0 0 7 19.5h9.5A2.5 2.5 0 0 0 19 17v-3.5M14 4.5h5.5V10M19 5l-7.5 7.5" />
  </Icon>
);

export const RetryIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M19.5 12a7.5 7.5 0 1 1-2.3-5.4L19.5 9M19.5 4.5V9H15" />
  </Icon>
);

export const CloseIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m6.5 6.5 11 11M17.5 6.5l-11 11" />
  </Icon>
);

/**
 * 14 is only a default, as the spread comes later. An explicit `size={undefined}` also replaces
 * it, and then the default of `Icon` applies, which is 20.
 */
export const SmallCloseIcon = (props: IconProps) => <CloseIcon size={14} {...props} />;

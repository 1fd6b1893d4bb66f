/*
 * Draws the icons of menus and navigation: pages, side panel, account and help. Most pass their
 * properties straight to `Icon` and leave the look of the active state to its classes. The home
 * and shop icons instead switch to another drawing when active, because their filled form has a
 * different outline. The side panel icons share one private frame and differ in their arrow and in
 * whether `active` is fixed.
 */
import { Icon, type IconProps } from './Icon';

/**
 * `active` is taken out to choose the drawing, and passed on because `Icon` also needs it for the
 * class. The filled outline runs around the doorway, from 9.2 to 14.8, so the door stays open when
 * the house is filled.
 */
export const HomeIcon = ({ active, ...props }: IconProps) => (
  <Icon active={active} {...props}>
    {active ? (
      <path
        className="icon-solid"
        d="M11.4 3.6a1 1 0 0 1 1.2 0l8 6.3a1 1 0 0 1 .4.8V19a2 2 0 0 1-2 2h-4.2v-6.3H9.2V21H5a2 2 0 0 1-2-2v-8.3a1 1 0 0 1 .4-.8z"
      />
    ) : (
      <path d="M4 10.5 12 4l8 6.5V19a1 1 0 0 1-1 1h-4.5v-5.5h-5V20H5a1 1 0 0 1-1-1z" />
    )}
  </Icon>
);

export const BrowseIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect className="icon-body" x="3.5" y="9.5" width="11" height="11" rx="2.5" />
    <path d="M7 6.5h8.5a2 2 0 0 1 2 2V17M10.5 3.5h7a3 3 0 0 1 3 3v7" />
  </Icon>
);

export const CreateIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="4" y="4" width="16" height="16" rx="4" />
    <path d="M12 8.5v7M8.5 12h7" />
  </Icon>
);

export const ImportIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M12 4v10m0 0 4-4m-4 4-4-4M4.5 15.5V18a2 2 0 0 0 2 2h11a2 2 0 0 0 2-2v-2.5" />
  </Icon>
);

export const SearchIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="11" cy="11" r="6.5" />
    <path d="m16 16 4 4" />
  </Icon>
);

export const LibraryIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M5 4.5v15M9.5 4.5v15M13.5 5l5 14.5" />
  </Icon>
);

/** For the library of a brand. */
export const BookIcon = (props: IconProps) => (
  <Icon {...props}>
    <path className="icon-body" d="M5 18.5v-13A1.5 1.5 0 0 1 6.5 4H19v13H6.5A1.5 1.5 0 0 0 5 18.5" />
    <path d="M5 18.5A1.5 1.5 0 0 0 6.5 20H19v-3" />
  </Icon>
);

/**
 * Solid in both states, unlike `StoreOutlineIcon`. The doorway, from 9 to 15, is part of the
 * outline, so it needs no hole or second colour.
 */
export const StoreIcon = (props: IconProps) => (
  <Icon {...props}>
    <path
      className="icon-solid"
      d="M4.7 3.2a1 1 0 0 1 .9-.7h12.8a1 1 0 0 1 .9.7l2.2 6.2a3.4 3.4 0 0 1-2 3.1v7a1.5 1.5 0 0 1-1.5 1.5h-3v-5H9v5H6a1.5 1.5 0 0 1-1.5-1.5v-7a3.4 3.4 0 0 1-2-3.1z"
    />
  </Icon>
);

/**
 * Hands over to `StoreIcon` when active. Size, class and style go to either drawing, so the icon
 * keeps its box when the state changes.
 */
export const StoreOutlineIcon = ({ active, ...props }: IconProps) =>
  active ? (
    <StoreIcon active {...props} />
  ) : (
    <Icon {...props}>
      <path d="M5 11.5V19a1 1 0 0 0 1 1h12a1 1 0 0 0 1-1v-7.5M4.7 4h14.6l1.7 5a2.9 2.9 0 0 1-6 0 3 3 0 0 1-6 0 2.9 2.9 0 0 1-6 0zM9.5 20v-4.5h5V20" />
    </Icon>
  );

export const ZonesIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m12 4 8.5 4.3-8.5 4.3-8.5-4.3zM4.5 12.3 12 16l7.5-3.7M4.5 16l7.5 3.7 7.5-3.7" />
  </Icon>
);

/**
 * `arrow` is path data for the area to the right of the panel, which ends at 9.5. Keep arrows
 * centred on 12 vertically, the middle of the frame.
 */
const PanelIcon = ({ arrow, ...props }: IconProps & { arrow: string }) => (
  <Icon {...props}>
    <rect x="3.5" y="4.5" width="17" height="15" rx="3" />
    <path className="icon-body" d="M9.5 4.5v15h-3a3 3 0 0 1-3-3v-9a3 3 0 0 1 3-3z" />
    <path d={arrow} />
  </Icon>
);

/**
 * Runs from (16, 10) over (14, 12) to (16, 14), so it points left, towards the panel.
 */
export const CollapsePanelIcon = (props: IconProps) => <PanelIcon {...props} arrow="m16 10-2 2 2 2" />;
/**
 * Mirrors the collapse arrow: its tip is at (16, 12), pointing away from the panel.
 */
export const ExpandPanelIcon = (props: IconProps) => <PanelIcon {...props} arrow="m14 10 2 2-2 2" />;
/**
 * `active` comes after the spread, so even a caller's `active={false}` leaves this icon active.
 */
export const CollapsePanelFilledIcon = (props: IconProps) => <CollapsePanelIcon {...props} active />;
export const ExpandPanelFilledIcon = (props: IconProps) => <ExpandPanelIcon {...props} active />;

export const UserIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle className="icon-body" cx="12" cy="8.5" r="3.8" />
    <path className="icon-body" d="M4.8 19.5c.8-3.6 3.6-5.3 7.2-5.3s6.4 1.7 7.2 5.3" />
  </Icon>
);

export const HistoryIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4.5 12a7.7 7.7 0 1 0 2.6-5.8L4.5 8.5M4.5 4.5v4h4M12 8v4.3l2.8 1.7" />
  </Icon>
);

export const AlertsIcon = (props: IconProps) => (
  <Icon {...props}>
    <path className="icon-body" d="M6.5 10a5.5 5.5 0 0 1 11 0c0 5 2 6 2 6h-15s2-1 2-6" />
    <path d="M10 19.5a2.2 2.2 0 0 0 4 0" />
  </Icon>
);

export const PermissionsIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M12 3.5 5 6v5.5c0 4.5 3 7.5 7 9 4-1.5 7-4.5 7-9V6zM9 12l2.2 2.2 4-4.2" />
  </Icon>
);

/**
 * The stroke of 0.1 units at the end is the dot of the question mark.
 */
export const SupportIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="12" cy="12" r="8" />
    <path d="M9.8 9.8a2.3 2.3 0 0 1 4.5.6c0 1.6-2.3 1.9-2.3 3.4M12 16.6v.1" />
  </Icon>
);

export const DownloadAppIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M12 4.5v11m0 0 4-4m-4 4-4-4M5 19.5h14" />
  </Icon>
);

export const LogoutIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M14 4.5H7a2 2 0 0 0-2 2v11a2 2 0 0 0 2 2h7M10.5 12H20m0 0-3.5-3.5M20 12l-3.5 3.5" />
  </Icon>
);

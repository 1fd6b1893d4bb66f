/*
 * Defines the kinds of items that can be created, as data that the create page filters by
 * permission and the menu and details then draw. The texts are translation keys, not finished
 * wording, so the components must translate them in the right namespace.
 */
import type { CreateKind } from '../../../src/bridgeTypes';
import type { Permission } from '../../core/auth/authTypes';
import { AiSparkleIcon } from '../../kit/icons/AiSparkleIcon';
import { HeartIcon, RetryIcon } from '../../kit/icons/actionIcons';
import type { IconProps } from '../../kit/icons/Icon';
import { ClockIcon, PlaylistIcon, StationIcon } from '../../kit/icons/mediaIcons';
import { SearchIcon, StoreOutlineIcon } from '../../kit/icons/navigationIcons';
import { DeviceSpeakerIcon, NextIcon, PlayIcon, ShuffleIcon } from '../../kit/icons/playerIcons';
import { CalendarIcon } from '../../kit/icons/signIcons';

/** Values of `?type=` in the URL. */
export const CREATE_TYPES = ['stations', 'playlists', 'schedule'] as const;

/**
 * The union of the three values above. Without `as const` there, it would widen to `string`.
 */
export type CreateType = (typeof CREATE_TYPES)[number];

/**
 * An icon component, not an element, so each place that draws it can set its own size.
 */
type Icon = (props: IconProps) => React.ReactNode;

export type CreateKindInfo = {
  /**
   * Plural for stations and playlists. It is matched against the URL and serves as the key of the
   * tab.
   */
  type: CreateType;
  /**
   * The singular form, as `makeNewItem()` takes it. It also names the preview picture, so a new
   * kind needs a matching image.
   */
  kind: CreateKind;
  /**
   * The create page leaves the kind out if the user lacks this.
   */
  permission: Permission;
  /** Text key in the `home` namespace. */
  label: string;
  Icon: Icon;
  /** Text keys in the `creation` namespace. */
  description: string;
  /**
   * `text` is also the React key of the list entry, so it must be unique within a kind.
   */
  features: { text: string; Icon: Icon }[];
};

/**
 * The order matters: tabs appear in it, and the first permitted entry is shown when the selected
 * type is not permitted.
 */
export const CREATE_KINDS: CreateKindInfo[] = [
  {
    type: 'stations',
    kind: 'station',
    permission: 'station:create',
    label: 'STATIONS',
    Icon: StationIcon,
    description: 'STATION_DESCRIPTION',
    features: [
      { text: 'CREATE_STATION_1', Icon: StationIcon },
      { text: 'CREATE_STATION_2', Icon: NextIcon },
      { text: 'CREATE_STATION_3', Icon: AiSparkleIcon },
      { text: 'CREATE_STATION_4', Icon: RetryIcon },
      { text: 'CREATE_STATION_5', Icon: StoreOutlineIcon },
    ],
  },
  {
    type: 'playlists',
    kind: 'playlist',
    permission: 'playlist:create',
    label: 'PLAYLISTS',
    Icon: PlaylistIcon,
    description: 'PLAYLIST_DESCRIPTION',
    features: [
      { text: 'CREATE_PLAYLIST_1', Icon: SearchIcon },
      { text: 'CREATE_PLAYLIST_2', Icon: PlayIcon },
      { text: 'CREATE_PLAYLIST_3', Icon: StationIcon },
      { text: 'CREATE_PLAYLIST_4', Icon: RetryIcon },
      { text: 'CREATE_PLAYLIST_5', Icon: HeartIcon },
    ],
  },
  {
    type: 'schedule',
    kind: 'schedule',
    permission: 'schedule:create',
    label: 'SCHEDULES',
    Icon: ClockIcon,
    description: 'SCHEDULE_DESCRIPTION',
    features: [
      { text: 'CREATE_SCHEDULE_1', Icon: CalendarIcon },
      { text: 'CREATE_SCHEDULE_2', Icon: ClockIcon },
      { text: 'CREATE_SCHEDULE_3', Icon: HeartIcon },
      { text: 'CREATE_SCHEDULE_4', Icon: ShuffleIcon },
      { text: 'CREATE_SCHEDULE_5', Icon: DeviceSpeakerIcon },
    ],
  },
];

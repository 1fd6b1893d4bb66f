/*
 * Describes the permissions page as data: its sections, their titles, and the switches with the
 * permissions that they grant or revoke. The section list is the source of the key type, which in
 * turn makes the compiler demand a title for a new section and, unless it is excluded, a list of
 * switches. Keys from the URL are checked against the same list. When a switch is flipped, its
 * description is turned into a change with permissions to add or to remove, not into a complete
 * new list.
 */
import type { Permission } from '../../core/auth/authTypes';
import type { PermissionsChange } from '../../core/users/permissionsOperations';

/** In the order of the page. */
export const SECTIONS = [
  'languages',
  'genres',
  'explicit',
  'crossfade',
  'local',
  'premade',
  'custom',
  'blocked',
  'zones',
] as const;

/**
 * Derived from the values, which works only because `SECTIONS` is declared `as const`; otherwise
 * this would be plain `string`.
 */
export type SectionKey = (typeof SECTIONS)[number];

/**
 * Turns the `tab` parameter into a typed key without a cast: "crossfade" gives 'crossfade', while
 * null and "unknown" give undefined. The caller has to choose the default.
 */
export const toSection = (tab: string | null) => SECTIONS.find(key => key === tab);

/** Text keys of the namespace "permissions". */
export const SECTION_TITLES: Record<SectionKey, string> = {
  languages: 'languagesTitle',
  genres: 'musicGenresTitle',
  explicit: 'explicitTitle',
  crossfade: 'crossfadeTitle',
  local: 'localControlTitle',
  premade: 'premadeContentTitle',
  custom: 'customContentTitle',
  blocked: 'blockedLikedSongsTitle',
  zones: 'zonesTitle',
};

export type PermissionSwitch = {
  id: string;
  textKey: string;
  warningKey?: string;
  /** The switch grants or revokes all of them, and is on if the first one is granted. */
  permissions: readonly [Permission, ...Permission[]];
  /** Revoked together with `permissions`, but not granted with them. */
  dependents?: readonly Permission[];
  /** Without this permission the switch is disabled. */
  needs?: Permission;
};

/**
 * Languages and genres have no entry because the page draws them with components of their own.
 * Within `permissions` the order matters: 'zone:create' precedes 'zone:edit', so someone with
 * 'zone:edit' alone sees the switch off. The crossfade switches share 'crossfade:edit': it needs
 * 'crossfade:reproduce', and is therefore also a dependent of it, so that revoking the one can't
 * leave the other behind.
 */
export const SWITCHES: Record<Exclude<SectionKey, 'languages' | 'genres'>, readonly PermissionSwitch[]> = {
  explicit: [
    {
      id: 'explicit-all',
      textKey: 'explicitAllPermissionTitle',
      warningKey: 'explicitAllPermissionWarning',
      permissions: ['track:explicit:play'],
    },
    {
      id: 'explicit-local',
      textKey: 'explicitLocalPermissionTitle',
      permissions: ['track:explicit:override'],
    },
    {
      id: 'explicit-playlist',
      textKey: 'explicitPlaylistPermissionTitle',
      permissions: ['playlist:explicit:override'],
    },
  ],
  crossfade: [
    {
      id: 'crossfade-reproduce',
      textKey: 'crossfadeReproducePermissionTitle',
      permissions: ['crossfade:reproduce'],
      dependents: ['crossfade:edit'],
    },
    {
      id: 'crossfade-override',
      textKey: 'crossfadeLocalOverridePermissionTitle',
      permissions: ['crossfade:edit'],
      needs: 'crossfade:reproduce',
    },
  ],
  local: [
    {
      id: 'local-track-search',
      textKey: 'localTrackSearchPermissionTitle',
      permissions: ['track:search'],
    },
  ],
  premade: [
    {
      id: 'premade-station-view',
      textKey: 'premadeStationPermissionTitle',
      permissions: ['premade-station:view'],
    },
    {
      id: 'premade-playlist-view',
      textKey: 'premadePlaylistPermissionTitle',
      permissions: ['premade-playlist:view'],
    },
  ],
  custom: [
    {
      id: 'local-schedule',
      textKey: 'localSchedulePermissionTitle',
      permissions: ['schedule:create', 'schedule:edit', 'schedule:delete'],
    },
    {
      id: 'local-station',
      textKey: 'localStationPermissionTitle',
      permissions: ['station:create', 'station:edit', 'station:delete'],
    },
    {
      id: 'ai-station-suggest',
      textKey: 'aiStationSuggestPermissionTitle',
      permissions: ['ai:station-suggest'],
    },
    {
      id: 'local-playlist',
      textKey: 'localPlaylistPermissionTitle',
      permissions: ['playlist:create', 'playlist:edit', 'playlist:delete'],
    },
    { id: 'content-share', textKey: 'contentSharePermissionTitle', permissions: ['playlist:share'] },
  ],
  blocked: [
    { id: 'blocked-songs', textKey: 'blockedSongsPermissionTitle', permissions: ['track:ban'] },
    { id: 'liked-songs', textKey: 'likedSongsPermissionTitle', permissions: ['track:like'] },
  ],
  zones: [
    { id: 'zones-add', textKey: 'zonesAddPermissionTitle', permissions: ['zone:create', 'zone:edit'] },
    { id: 'zones-delete', textKey: 'zonesDeletePermissionTitle', permissions: ['zone:delete'] },
  ],
};

/**
 * The result has either `add` or `remove`. For 'crossfade-reproduce', switching on adds only
 * 'crossfade:reproduce', and switching off removes 'crossfade:reproduce' and 'crossfade:edit'.
 * `dependents` defaults to an empty list so that it can be spread for switches without any.
 */
export const switchPermissions = (
  { permissions, dependents = [] }: Pick<PermissionSwitch, 'permissions' | 'dependents'>,
  isOn: boolean,
): PermissionsChange => (isOn ? { add: permissions } : { remove: [...permissions, ...dependents] });

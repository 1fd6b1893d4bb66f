import type { Permission } from './records';

const KINDS = ['station', 'playlist', 'schedule', 'zone'] as const;

/** Brand admins and users of a single location hold all of them; some rights are read whatever the role. */
export const ALL_PERMISSIONS: Permission[] = [
  ...KINDS.flatMap(kind => [`${kind}:create`, `${kind}:edit`, `${kind}:delete`] as const),
  'playlist:share',
  'playlist:explicit:override',
  'track:like',
  'track:ban',
  'track:search',
  'track:explicit:play',
  'track:explicit:override',
  'premade-station:view',
  'premade-playlist:view',
  'crossfade:edit',
  'crossfade:reproduce',
  'ai:station-suggest',
  'genre:*',
];

import type { Permission } from './records';

const KINDS = ['station', 'playlist', 'schedule', 'zone'] as const;

/** Brand admins and users of a single location need all of them, because the page checks some for every role. */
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

import type { MenuItem, MenuItems } from './searchableMenu';

/** One menu of several groups, with a line between those that have entries. */
export const joinMenuGroups = (...groups: (MenuItem | false)[][]): MenuItems =>
  groups
    .map(group => group.filter(entry => entry !== false && entry !== null))
    .filter(group => group.length > 0)
    .flatMap((group, at) => (at > 0 ? [{ key: `divider-${at}`, type: 'divider' }, ...group] : group));

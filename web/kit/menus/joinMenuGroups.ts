import type { MenuItem, MenuItems } from './searchableMenu';

/** Joins groups of entries into one menu, with dividers between them. Empty groups are left out. */
export const joinMenuGroups = (...groups: (MenuItem | false)[][]): MenuItems =>
  groups
    .map(group => group.filter(entry => entry !== false && entry !== null))
    .filter(group => group.length > 0)
    .flatMap((group, at) => (at > 0 ? [{ key: `divider-${at}`, type: 'divider' }, ...group] : group));

import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { visibleRows } from '../lists/VirtualList';
import type { MenuItem, MenuItems } from './searchableMenu';

/** Menus with more entries render only those near the view. Ant Design would render all of them. */
const LONGEST_WHOLE = 60;
const ENTRY_HEIGHT = 32;
const OVERSCAN = 12;

/** Class of the spacer above the rendered entries. The spacer's last class identifies its menu. */
const SPACE = 'entries-before';

/** Shortens long menus and submenus: spacers replace the entries outside the view. */
export function useLongMenus(items: MenuItems): MenuItems {
  const [firstRows, setFirstRows] = useState<Record<string, number>>({});

  useEffect(() => {
    const follow = ({ target }: Event) => {
      if (!(target instanceof Element)) return;
      // A menu may contain several long groups, each with a spacer of its own.
      const spaces = [...target.querySelectorAll<HTMLElement>(`.${SPACE}`)];
      if (spaces.length === 0) return;
      const rows = spaces.map(space => {
        const passed = Math.floor((target.scrollTop - space.offsetTop) / ENTRY_HEIGHT);
        return [space.className.split(' ').at(-1) ?? '', Math.max(0, passed)] as const;
      });
      // `flushSync`: otherwise a fast scroll shows empty space for one frame.
      flushSync(() =>
        setFirstRows(before =>
          rows.every(([menu, row]) => before[menu] === row)
            ? before
            : { ...before, ...Object.fromEntries(rows) },
        ),
      );
      // When the focused entry is removed, the menu gets no more keys: focus the first visible entry.
      if (document.activeElement !== document.body) return;
      const entries = [...target.querySelectorAll<HTMLElement>(`.${SPACE} ~ [role="menuitem"]`)];
      entries.find(({ offsetTop }) => offsetTop >= target.scrollTop)?.focus({ preventScroll: true });
    };
    document.addEventListener('scroll', follow, { capture: true, passive: true });
    return () => document.removeEventListener('scroll', follow, { capture: true });
  }, []);

  const shorten = (entries: MenuItems, menu: string): MenuItems => {
    const whole = entries.map((entry, place) =>
      hasChildren(entry) ? { ...entry, children: shorten(entry.children, `${menu}-${place}`) } : entry,
    );
    if (whole.length <= LONGEST_WHOLE) return whole;
    // Entries above the last divider, such as the search field, are always rendered.
    const top = whole.findLastIndex(entry => entry && 'type' in entry && entry.type === 'divider') + 1;
    const rest = whole.slice(top);
    const { start, end } = visibleRows(
      firstRows[menu] ?? 0,
      innerHeight,
      ENTRY_HEIGHT,
      OVERSCAN,
      rest.length,
    );
    return [
      ...whole.slice(0, top),
      spaceOf(start, `${SPACE} ${menu}`),
      ...rest.slice(start, end),
      spaceOf(rest.length - end, `entries-after ${menu}`),
    ];
  };
  return shorten(items, 'menu');
}

export const hasChildren = (entry: MenuItem): entry is MenuItem & { children: MenuItems } =>
  entry !== null && 'children' in entry && Array.isArray(entry.children);

const spaceOf = (rows: number, className: string): MenuItem => ({
  type: 'divider',
  key: className,
  className,
  style: { height: rows * ENTRY_HEIGHT, margin: 0, background: 'none' },
});

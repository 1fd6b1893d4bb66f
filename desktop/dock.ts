import { existsSync } from 'node:fs';
import type { Menu } from './menus';

/** The icon in the dock of macOS; `app.dock` is missing elsewhere. */
export const dock = {
  icon: undefined as string | undefined,
  menu: undefined as Menu | undefined,
  rebuilds: 0,
  setIcon(icon: string) {
    if (!existsSync(icon)) throw new Error(`Failed to load image from path '${icon}'`);
    this.icon = icon;
  },
  setMenu(menu: Menu) {
    this.menu = menu;
    this.rebuilds++;
  },
  getMenu() {
    return this.menu ?? null;
  },
  show: () => Promise.resolve(),
  hide: () => {},
};

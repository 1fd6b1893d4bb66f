import { EventEmitter } from 'node:events';
import { existsSync } from 'node:fs';
import type { MenuItemConstructorOptions } from 'electron';
import { app } from './app';
import { BrowserWindow } from './windows';

type Template = Omit<MenuItemConstructorOptions, 'submenu'> & { submenu?: Template[] | Menu };

/** Menu roles with an effect that the host's tests can see. The others do nothing here. */
const ROLES: Record<string, { keys?: string; act(): void }> = {
  quit: { keys: 'CmdOrCtrl+Q', act: () => app.quit() },
  close: { keys: 'CmdOrCtrl+W', act: () => BrowserWindow.getFocusedWindow()?.close() },
  minimize: { keys: 'CmdOrCtrl+M', act: () => BrowserWindow.getFocusedWindow()?.minimize() },
};

class MenuItem {
  readonly type: string;
  readonly label: string;
  readonly enabled: boolean;
  readonly accelerator: string | undefined;
  readonly registerAccelerator: boolean;
  readonly submenu: Menu | undefined;

  constructor(private readonly template: Template) {
    const { type, label, role, submenu } = template;
    if (!type && !label && !role)
      throw new TypeError('Invalid template for MenuItem: must have at least one of label, role or type');
    this.type = type ?? (submenu ? 'submenu' : 'normal');
    this.label = label ?? role ?? '';
    this.enabled = template.enabled ?? true;
    this.accelerator = template.accelerator ?? (role && ROLES[role]?.keys);
    this.registerAccelerator = template.registerAccelerator ?? true;
    this.submenu = Array.isArray(submenu) ? Menu.buildFromTemplate(submenu) : submenu;
  }

  get role() {
    return this.template.role;
  }

  click() {
    if (!this.enabled) throw new Error(`"${this.label}" is disabled`);
    if (this.role) ROLES[this.role]?.act();
    else
      Reflect.apply(this.template.click ?? (() => {}), undefined, [
        this,
        BrowserWindow.getFocusedWindow() ?? undefined,
        {},
      ]);
  }
}

export class Menu {
  static current: Menu | null = null;
  static rebuilds = 0;

  private constructor(readonly items: MenuItem[]) {}

  /** Merges adjacent separators and removes those at both ends, as Electron does. */
  static buildFromTemplate(template: Template[]) {
    const isLine = (item?: MenuItem) => item?.type === 'separator';
    const items = template
      .map(item => new MenuItem(item))
      .filter((item, i, all) => !isLine(item) || !isLine(all[i - 1]))
      .filter((item, i, all) => !isLine(item) || (i > 0 && i < all.length - 1));
    return new Menu(items);
  }
  static setApplicationMenu(menu: Menu | null) {
    Menu.current = menu;
    Menu.rebuilds++;
  }
  static getApplicationMenu = () => Menu.current;

  /** Finds an item by the labels on the way to it. A standard item without a label is found by its role. */
  find(labels: readonly string[]): MenuItem {
    const [label, ...rest] = labels;
    const item = this.items.find(item => item.label === label);
    if (!item || (rest.length && !item.submenu)) throw new Error(`The menu has no item "${label}"`);
    return rest.length && item.submenu ? item.submenu.find(rest) : item;
  }

  /** The first enabled item that registers these keys. */
  findByKeys(keys: string): MenuItem | undefined {
    for (const item of this.items) {
      const found = item.submenu?.findByKeys(keys);
      if (found) return found;
      const { accelerator, enabled, registerAccelerator } = item;
      if (accelerator && enabled && registerAccelerator && sameKeys(accelerator, keys)) return item;
    }
    return undefined;
  }

  describe = (): object[] =>
    this.items.map(({ type, label, role, accelerator, registerAccelerator, enabled, submenu }) =>
      type === 'separator'
        ? { type }
        : { label, role, accelerator, registerAccelerator, enabled, items: submenu?.describe() },
    );
}

function sameKeys(one: string, other: string) {
  const plain = (keys: string) =>
    keys
      .toLowerCase()
      .replace(/commandorcontrol|cmdorctrl/, process.platform === 'darwin' ? 'command' : 'control')
      .replace('cmd', 'command')
      .replace('ctrl', 'control')
      .split('+')
      .sort()
      .join('+');
  return plain(one) === plain(other);
}

type Size = { width?: number; height?: number };

/** Doesn't load the picture. Only stores what the host has set: file, size, and whether it is a template image. */
class NativeImage {
  isTemplateImage = false;
  constructor(
    readonly path: string,
    readonly size: Size = {},
  ) {}
  isEmpty = () => !existsSync(this.path);
  resize = (size: Size) => new NativeImage(this.path, size);
  getSize = () => this.size;
  setTemplateImage(isTemplate: boolean) {
    this.isTemplateImage = isTemplate;
  }
}
export const nativeImage = { createFromPath: (path: string) => new NativeImage(path) };

export class Tray extends EventEmitter {
  static current: Tray | undefined;
  readonly image: NativeImage;
  menu: Menu | null = null;
  rebuilds = 0;
  toolTip = '';

  constructor(image: NativeImage | string) {
    super();
    app.needsReady('Tray');
    this.image = typeof image === 'string' ? new NativeImage(image) : image;
    if (this.image.isEmpty()) throw new Error(`Failed to load image from path '${this.image.path}'`);
    Tray.current = this;
  }
  setContextMenu(menu: Menu | null) {
    this.menu = menu;
    this.rebuilds++;
  }
  setToolTip(text: string) {
    this.toolTip = text;
  }
  isDestroyed = () => Tray.current !== this;
  destroy() {
    if (Tray.current === this) Tray.current = undefined;
  }
}

import type { WebContents } from './webContents';

/** The page of a window in Chromium. */
export type PageView = {
  /** Rejects with Chromium's error code, such as "ERR_CONNECTION_REFUSED". */
  load(url: string): Promise<void>;
  reload(): Promise<void>;
  send(channel: string, args: unknown[]): void;
  resize(width: number, height: number): void;
  show(state: 'normal' | 'minimized'): void;
  focus(): void;
  moveInHistory(steps: -1 | 1): void;
  close(): void;
  targetId(): string | undefined;
};

export type Engine = {
  start(): Promise<void>;
  open(contents: WebContents): PageView;
  setOffline(isOffline: boolean): Promise<void>;
  end(code: number): void;
};

import path from 'node:path';
import { app } from 'electron';

/** An unpackaged run loads the page from the development server and may open the developer tools. */
export const isDev = !app.isPackaged;

const platform: string = process.platform;
export const isLinux = platform === 'linux';
export const isMac = platform === 'darwin';
export const isWindows = platform === 'win32' || platform === 'win64';
export const isMas = process.mas === true;

/** Arguments for the processes of the pages, where preload.ts reads them and sets `IN_DESKTOP_DEV`. */
export const unpackagedDevArgs = isDev ? ['--orvalia-unpackaged'] : [];

/** Contains the built host code and its images. */
export const hostFolder = path.join(app.getAppPath(), 'build/host');
export const getIconPath = () => path.join(hostFolder, 'assets/logo.png');

import path from 'node:path';
import { app } from 'electron';

// Fixed when the host starts.

/** An unpackaged run loads the page from the development server and may open the developer tools. */
export const isDev = !app.isPackaged;

const platform: string = process.platform;
export const isLinux = platform === 'linux';
export const isMac = platform === 'darwin';
export const isWindows = platform === 'win32' || platform === 'win64';
export const isMas = process.mas === true;

/** The bridge script turns it into `IN_DESKTOP_DEV`. */
export const unpackagedDevArgs = isDev ? ['--orvalia-unpackaged'] : [];

/** Built host code, with its pictures beside it. */
export const hostFolder = path.join(app.getAppPath(), 'build/host');
export const getIconPath = () => path.join(hostFolder, 'assets/logo.png');

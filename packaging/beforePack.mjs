// electron-builder calls this first, so that packages hold the current sources and settings.
import { buildHost, buildPage } from '../scripts/build.mjs';

export default () => Promise.all([buildPage(), buildHost()]);

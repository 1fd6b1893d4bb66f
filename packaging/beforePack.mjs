// Packages hold a fresh build, made with the settings of this moment.
import { buildHost, buildPage } from '../scripts/build.mjs';

export default () => Promise.all([buildPage(), buildHost()]);

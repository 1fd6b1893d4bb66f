import { isWindowUpTo } from './windowWidth';

/** With a mouse, tracks play on a double click, because a click selects them. */
export const playsOnTap = () => isWindowUpTo('phone') || matchMedia('(pointer: coarse)').matches;

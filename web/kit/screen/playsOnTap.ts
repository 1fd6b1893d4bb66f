import { isWindowUpTo } from './windowWidth';

/** Elsewhere a track takes a double click, since a click selects it. */
export const playsOnTap = () => isWindowUpTo('phone') || matchMedia('(pointer: coarse)').matches;

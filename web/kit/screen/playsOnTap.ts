import { isUpTo } from './windowWidth';

/** Elsewhere a track takes a double click, since a click selects it. */
export const playsOnTap = () => isUpTo('phone') || matchMedia('(pointer: coarse)').matches;

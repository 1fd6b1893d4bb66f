import { useIsMobile } from '../screen/windowWidth';

/** Placement of a tooltip: to the right of its element, or above it on phones, where there is no room. */
export const useTipBeside = () => (useIsMobile() ? 'top' : 'right');

import { useIsMobile } from '../screen/windowWidth';

/** For tips that stand to the right of what they explain, wherever there is room for them. */
export const useTipBeside = () => (useIsMobile() ? 'top' : 'right');

import { isDesktopApp, isStoreBuild } from '../../core/config';

// The desktop hands new windows to the system's browser.
export const opensPortalOutside = () => isStoreBuild() || (isDesktopApp() && window.IS_MAC === true);
export const opensCheckoutOutside = () => isStoreBuild() && isDesktopApp();

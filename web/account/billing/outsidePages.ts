import { isDesktopApp, isStoreBuild } from '../../core/config';

// Whether the billing provider's pages open in the system's browser instead of a dialog.
export const opensPortalOutside = () => isStoreBuild() || (isDesktopApp() && window.IS_MAC === true);
export const opensCheckoutOutside = () => isStoreBuild() && isDesktopApp();

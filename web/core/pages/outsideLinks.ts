import { AppConfig, isDesktopApp } from '../config';
import { openAppPage, openOutside } from './openPage';
import { ROUTES } from './routes';

/** The public web site. */
export const openWebsite = () => openOutside(AppConfig.WEBSITE_URL || AppConfig.PUBLIC_BASE_URL);

export const openHelpCentre = () =>
  openOutside(`${AppConfig.HELP_URL || AppConfig.PUBLIC_BASE_URL}/hc/en-us`);

/** The desktop app's page is a local file, which a browser window can't open. */
export const openGetAppPage = () =>
  isDesktopApp() ? openOutside(AppConfig.PUBLIC_BASE_URL + ROUTES.GET_APP) : openAppPage(ROUTES.GET_APP);

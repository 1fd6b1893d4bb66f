import { AppConfig, isDesktopApp } from '../config';
import { openAppPage, openOutside } from './openPage';
import { ROUTES } from './routes';

/** The service's own pages for everybody. */
export const openWebsite = () => openOutside(AppConfig.WEBSITE_URL || AppConfig.PUBLIC_BASE_URL);

export const openHelpCentre = () =>
  openOutside(`${AppConfig.HELP_URL || AppConfig.PUBLIC_BASE_URL}/hc/en-us`);

/** The desktop's own page is a file, which no browser window could open. */
export const openGetAppPage = () =>
  isDesktopApp() ? openOutside(AppConfig.PUBLIC_BASE_URL + ROUTES.GET_APP) : openAppPage(ROUTES.GET_APP);

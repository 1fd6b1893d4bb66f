import { isDesktopApp } from '../../core/config';
import { pathTo } from '../../core/pages/routes';

/** For links: the desktop application keeps the route behind a "#". */
export const zonePageHref = (route: string, zoneId: string) =>
  `${isDesktopApp() ? '#' : ''}${pathTo(route, zoneId)}`;

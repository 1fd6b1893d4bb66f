import { isDesktopApp } from '../../core/config';
import { pathTo } from '../../core/pages/routes';

/** For the `href` of a link. The desktop application has its routes behind a "#". */
export const zonePageHref = (route: string, zoneId: string) =>
  `${isDesktopApp() ? '#' : ''}${pathTo(route, zoneId)}`;

import { zonePath } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';

/** The path of a zone's page: "/zone/…" or "/device/…", depending on what the account calls its zones. */
export const useZonePath = (zoneId: string) =>
  useAppSelector(({ auth }) => zonePath(auth.user?.labelPreferences, zoneId));

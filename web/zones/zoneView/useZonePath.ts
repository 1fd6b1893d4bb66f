import { zonePath } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';

/** The address of a zone's page, in the account's own words. */
export const useZonePath = (zoneId: string) =>
  useAppSelector(({ auth }) => zonePath(auth.user?.labelPreferences, zoneId));

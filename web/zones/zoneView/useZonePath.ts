import { useAppSelector } from '../../core/hooks';
import { zonePath } from '../../core/routes';

/** The address of a zone's page, in the account's own words. */
export const useZonePath = (zoneId: string) =>
  useAppSelector(({ auth }) => zonePath(auth.user?.labelPreferences, zoneId));

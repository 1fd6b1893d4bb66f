/*
 * Binds `createZoneForLocation` to the store, the router, the signed-in user and the translated
 * default name, so that components need to pass just a location.
 */
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { createZoneForLocation } from './createZoneForLocation';

/** Returns the function `createZone`, the signed-in user, and the account's names for locations and zones. */
export function useCreateZone() {
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const user = useAppSelector(selectUser);
  const words = useLabelPreferences();
  const { tLabel } = words;

  // Resolves to `null` if the library has no station, and rejects if the request for the new zone
  // fails, so the caller must handle the error.
  const createZone = (locationId: string) =>
    createZoneForLocation({
      dispatch,
      navigate,
      locationId,
      zoneName: tLabel('My new zone'),
      user,
      tLabel,
    });
  return { ...words, user, createZone };
}

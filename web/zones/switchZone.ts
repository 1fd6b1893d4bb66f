/*
 * Wraps the change of the current zone in a thunk that logs a failure and shows it as a toast.
 */
import i18next from 'i18next';
import { logError } from '../core/log';
import type { AppThunk } from '../core/store/storeTypes';
import { showErrorToast } from '../core/toasts';
import { setCurrentZone } from '../core/zones/zonesOperations';
import type { Zone } from '../core/zones/zoneTypes';
import { newPress } from '../playback/start/press';

/** Makes a zone the current one. Never rejects: the user sees errors. */
export const switchZone =
  (zone: Zone): AppThunk<Promise<void>> =>
  async dispatch => {
    // Runs before the first `await`, so still within the user's click.
    newPress();
    try {
      // Without `unwrap`, a rejected action would resolve normally and the `catch` would never
      // run.
      await dispatch(setCurrentZone(zone)).unwrap();
    } catch (error) {
      logError('Failed to change the zone:', error);
      showErrorToast(i18next.t('Failed to transfer playback', { ns: 'playingBar' }));
    }
  };

/*
 * Gets a session for the customer from `impersonateUser` and hands it to `impersonate`. The second
 * dispatch is not awaited, so the result can arrive before the switch is complete. A missing id or
 * a failed request gives false instead of a rejection.
 */
import { impersonate } from '../auth/sessionOperations';
import { logError } from '../log';
import type { AppThunk } from '../store/storeTypes';
import { getClientId } from './clientId';
import { impersonateUser } from './usersOperations';
import type { ResellerClient } from './userTypes';

/** Goes on as one of the user's customers. Gives whether that was possible. */
export const actAs =
  (customer: ResellerClient): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const id = getClientId(customer);
    if (!id) {
      console.error('Cannot impersonate user without id');
      return false;
    }
    try {
      const session = await dispatch(impersonateUser(id)).unwrap();
      if (session.token) void dispatch(impersonate({ data: session, isOwnAccount: true }));
      return true;
    } catch (error) {
      logError('Failed to impersonate user:', error);
      return false;
    }
  };

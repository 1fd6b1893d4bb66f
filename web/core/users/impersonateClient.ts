/*
 * Fetches the client's session through `impersonateUser`, then starts `impersonate` with it. That
 * last step runs on after the promise has resolved, so callers can't rely on the switch being
 * complete. Failures are logged and become false, so callers need no catch.
 */
import { impersonate } from '../auth/sessionOperations';
import { logError } from '../log';
import type { AppThunk } from '../store/storeTypes';
import { getClientId } from './clientId';
import { impersonateUser } from './usersOperations';
import type { ResellerClient } from './userTypes';

/** Lets a reseller impersonate one of their clients. Resolves to whether that was possible. */
export const impersonateClient =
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

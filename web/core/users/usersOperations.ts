import { inThisSession } from '../auth/inThisSession';
import { logError } from '../log';
import { retryOnce } from '../requests/retryOnce';
import { getErrorStatus } from '../service/apiError';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { resellerApi } from './resellerApi';

/**
 * Resolves to null for users who aren't resellers: the service responds with 404. After other errors, resolves to the
 * older data that `getHeld` returns, or null.
 */
const orNothing = <T>(sentence: string, answer: Promise<T>, getHeld: () => T | null = () => null) =>
  inThisSession(
    answer.catch((error: unknown) => {
      if (getErrorStatus(error) === 404) return null;
      logError(sentence, error);
      return getHeld();
    }),
  );

export const fetchImpersonatableUsers = createAppAsyncThunk(
  'users/fetchImpersonatableUsers',
  // If the request fails, the last known clients stay: without clients, the reseller's page would disappear.
  async (_: void, { getState }) =>
    (await orNothing(
      'Error fetching impersonatable users:',
      retryOnce(resellerApi.fetchImpersonatableUsers),
      () => getState().users.users,
    )) ?? [],
  { condition: (_, { getState }) => !getState().users.loads.users?.awaited },
);

export const fetchResellerSummary = createAppAsyncThunk('users/fetchResellerSummary', () =>
  orNothing('Error fetching reseller summary:', resellerApi.fetchResellerSummary()),
);

export const inviteBrandAdmin = createAppAsyncThunk('users/inviteBrandAdmin', resellerApi.inviteBrandAdmin);

/** Resolves to the customer's session, for `impersonate`. */
export const impersonateUser = createAppAsyncThunk('users/impersonateUser', resellerApi.impersonateUser);

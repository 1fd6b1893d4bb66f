import { inThisSession } from '../auth/inThisSession';
import { logError } from '../log';
import { retryOnce } from '../requests/retryOnce';
import { getErrorStatus } from '../service/apiError';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { resellerApi } from './resellerApi';

/** Most users are no resellers, which the service says with a 404. */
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
  // Without clients a reseller has no page for them: a failure leaves those that are there.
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

/** Gives the customer's session, with which `impersonate` then goes on. */
export const impersonateUser = createAppAsyncThunk('users/impersonateUser', resellerApi.impersonateUser);

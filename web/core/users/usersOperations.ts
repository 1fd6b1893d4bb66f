import { inThisSession } from '../auth/inThisSession';
import { getErrorStatus } from '../apiError';
import { createAppAsyncThunk } from '../createAppAsyncThunk';
import { logError } from '../log';
import { resellerApi } from './resellerApi';

/** Most users are no resellers, which the service says with a 404. */
const orNothing = <T>(sentence: string, answer: Promise<T>) =>
  inThisSession(
    answer.catch((error: unknown) => {
      if (getErrorStatus(error) !== 404) logError(sentence, error);
      return null;
    }),
  );

export const fetchImpersonatableUsers = createAppAsyncThunk(
  'users/fetchImpersonatableUsers',
  async () =>
    (await orNothing('Error fetching impersonatable users:', resellerApi.fetchImpersonatableUsers())) ?? [],
  { condition: (_, { getState }) => !getState().users.loads.users?.awaited },
);

export const fetchResellerSummary = createAppAsyncThunk('users/fetchResellerSummary', () =>
  orNothing('Error fetching reseller summary:', resellerApi.fetchResellerSummary()),
);

export const inviteBrandAdmin = createAppAsyncThunk('users/inviteBrandAdmin', resellerApi.inviteBrandAdmin);

/** Gives the customer's session, with which `impersonate` then goes on. */
export const impersonateUser = createAppAsyncThunk('users/impersonateUser', resellerApi.impersonateUser);

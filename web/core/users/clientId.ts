import type { ResellerClient } from './userTypes';

/** By which the service knows the client as a user. */
export const getClientId = ({ _id, id }: Pick<ResellerClient, '_id' | 'id'>) => _id || id;

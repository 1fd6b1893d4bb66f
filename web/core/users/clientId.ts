import type { ResellerClient } from './userTypes';

/** The client's user id. */
export const getClientId = ({ _id, id }: Pick<ResellerClient, '_id' | 'id'>) => _id || id;

import { fetchUser } from './auth/authOperations';
import { mainStore } from './mainStore';

/** After a save: the user's record alone. A full load would start the player anew. */
export async function refreshUser(): Promise<void> {
  await mainStore().dispatch(fetchUser(true));
}

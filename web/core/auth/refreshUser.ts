import { mainStore } from '../store/mainStore';
import { fetchUser } from './authOperations';

/** After a save: the user's record alone. A full load would start the player anew. */
export async function refreshUser(): Promise<void> {
  await mainStore().dispatch(fetchUser(true));
}

import { mainStore } from '../store/mainStore';
import { fetchUser } from './authOperations';

/** Reloads only the user's record, after a save. A complete `fetchUser()` would restart the player. */
export async function refreshUser(): Promise<void> {
  await mainStore().dispatch(fetchUser(true));
}

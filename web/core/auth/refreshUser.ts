import { mainStore } from '../store/mainStore';
import { fetchUser } from './authOperations';

/** Reloads only the user's record, after a save. `fetchUser()` would also reload zones, library, likes and bans. */
export async function refreshUser(): Promise<void> {
  await mainStore().dispatch(fetchUser(true));
}

import { mainStore } from '../store/mainStore';
import { contentCreated } from '../store/serviceEvents';
import type { AuthorizedMediaType } from '../zones/zoneTypes';

/**
 * For the `catch` of a request that creates an item: reloads the library's list and the zones, and throws the error
 * again. If only the response was lost, the new item appears.
 */
export const reloadAfterFailedCreate = (type: AuthorizedMediaType) => (error: unknown) => {
  mainStore().dispatch(contentCreated({ type, id: '', isAllowed: true }));
  throw error;
};

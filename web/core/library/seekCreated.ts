import { mainStore } from '../store/mainStore';
import { contentCreated } from '../store/serviceEvents';
import type { AuthorizedMediaType } from '../zones/zoneTypes';

/**
 * Fails as the creation did. Perhaps only its answer was lost: like something that the service made without naming it,
 * it shows with the next lists of the library and the zones.
 */
export const seekCreated = (type: AuthorizedMediaType) => (error: unknown) => {
  mainStore().dispatch(contentCreated({ type, id: '', isAllowed: true }));
  throw error;
};

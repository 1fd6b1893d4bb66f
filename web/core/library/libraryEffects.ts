import { trackLiked } from '../serviceEvents';
import type { Listen } from '../storeTypes';
import { fetchLikeSongs } from './libraryOperations';

/** The first like of a session brings the list in; later ones are shown before they are sent. */
export const startLibraryEffects = (listen: Listen) =>
  listen({
    actionCreator: trackLiked,
    effect: (_, { dispatch }) => void dispatch(fetchLikeSongs()),
  });

import { createAction } from '@reduxjs/toolkit';
import type { TokenData } from '../auth/authTypes';
import type { LibraryItem } from '../library/libraryTypes';
import type { AuthorizedMediaType } from '../zones/zoneTypes';

type CreatedContent = {
  type: AuthorizedMediaType;
  id: string;
  /** Shown at once: the library's list may lack it for a while. */
  item?: LibraryItem;
  /** Copies: the service has allowed them on all zones itself. */
  isAllowed?: boolean;
};

type EditedMedia = {
  type: AuthorizedMediaType;
  id: string;
  /** The fields that have changed, as far as they are known: shown at once. */
  changes?: object;
  /** The service may list an edited track only a moment later. */
  expectedTrackId?: string;
  shouldContainTrack?: boolean;
};

type TracksOfPlaylist = { playlistId: string; trackIds: readonly string[] };

// What the client and the endpoint objects tell the slices, which they can't import.
export const tokenRefreshed = createAction<TokenData>('service/tokenRefreshed');
/** The service no longer accepts the session: it is over. */
export const sessionRefused = createAction('service/sessionRefused');
/** Somebody deleted a zone that this page still shows. */
export const zoneNotFound = createAction('service/zoneNotFound');
export const contentCreated = createAction<CreatedContent>('service/contentCreated');
/** The copy on this computer follows. */
export const mediaEdited = createAction<EditedMedia>('service/mediaEdited');
export const mediaDeleted = createAction<Pick<EditedMedia, 'type' | 'id'>>('service/mediaDeleted');
/** Deleted by whomever, or nobody's business here any more: no list of what was found is to lead there. */
export const itemGone = createAction<{ id: string }>('service/itemGone');
export const trackLiked = createAction<{ id: string }>('service/trackLiked');
export const trackUnliked = createAction<{ id: string }>('service/trackUnliked');
/** Removed here, or found missing after a reload: what leaves a list is not to be played from it any more. */
export const tracksLeftPlaylist = createAction<TracksOfPlaylist>('service/tracksLeftPlaylist');

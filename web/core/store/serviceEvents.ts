import { createAction } from '@reduxjs/toolkit';
import type { TokenData } from '../auth/authTypes';
import type { LibraryItem } from '../library/libraryTypes';
import type { AuthorizedMediaType } from '../zones/zoneTypes';

type CreatedContent = {
  type: AuthorizedMediaType;
  id: string;
  /** The new item is shown at once, because the service may be slow to list it. */
  item?: LibraryItem;
  /** The service has already allowed the item on all zones, as it does for copied schedules and pre-made media. */
  isAllowed?: boolean;
};

type EditedMedia = {
  type: AuthorizedMediaType;
  id: string;
  /** The changed fields, if they are known. They are shown at once. */
  changes?: object;
  /**
   * A track that was added, or removed if `shouldContainTrack` is false. The service may be slow to update the list.
   */
  expectedTrackId?: string;
  shouldContainTrack?: boolean;
};

type TracksOfPlaylist = { playlistId: string; trackIds: readonly string[] };

// Mostly dispatched by `apiClient` and the `…Api` objects, for slices that they can't import.
export const tokenRefreshed = createAction<TokenData>('service/tokenRefreshed');
/** The service no longer accepts the session. */
export const sessionRefused = createAction('service/sessionRefused');
/** Another user has deleted a zone that this page still shows. */
export const zoneNotFound = createAction('service/zoneNotFound');
export const contentCreated = createAction<CreatedContent>('service/contentCreated');
/** Media were edited. If they are downloaded, the download is updated, too. */
export const mediaEdited = createAction<EditedMedia>('service/mediaEdited');
export const mediaDeleted = createAction<Pick<EditedMedia, 'type' | 'id'>>('service/mediaDeleted');
/** The item was deleted, or the user may no longer see it: it is removed from all lists. */
export const itemGone = createAction<{ id: string }>('service/itemGone');
export const trackLiked = createAction<{ id: string }>('service/trackLiked');
export const trackUnliked = createAction<{ id: string }>('service/trackUnliked');
/** The tracks were removed here, or were missing after a reload: the player removes them from its queue. */
export const tracksLeftPlaylist = createAction<TracksOfPlaylist>('service/tracksLeftPlaylist');

import type { PlaylistVisibility } from '../core/playlists/playlistTypes';

/** Keys of "playlist" that say who may play one. */
export const visibilityTexts = (visibility: PlaylistVisibility) =>
  visibility === 'shared'
    ? {
        name: 'Published',
        note: 'Available to your organization. Others can play it but cannot edit it.',
      }
    : { name: 'Private', note: 'Only you can view and play this playlist.' };

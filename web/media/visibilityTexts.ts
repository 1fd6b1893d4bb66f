import type { PlaylistVisibility } from '../core/playlists/playlistTypes';

/** Text keys in the `playlist` namespace for the visibility of a playlist. */
export const visibilityTexts = (visibility: PlaylistVisibility) =>
  visibility === 'shared'
    ? {
        name: 'Published',
        note: 'Available to your organization. Others can play it but cannot edit it.',
      }
    : { name: 'Private', note: 'Only you can view and play this playlist.' };

import { createSelector } from '@reduxjs/toolkit';
import { selectOwnPlaylists } from '../../core/library/librarySelectors';
import { MEDIA_KINDS, OWN_KINDS } from '../../core/mediaKinds';
import type { RootState } from '../../core/store/rootState';
import type { AuthorizedList, AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';

export type NamedItem = { id: string; name: string };

export type MediaLists = Record<AuthorizedMediaType, readonly NamedItem[]>;

/** The whole library, not only what the current zone may play. Playlists of other users are left out. */
export const selectLibraryMedia = createSelector(
  [
    ({ yourLibrary }: RootState) => yourLibrary.myStations,
    selectOwnPlaylists,
    ({ yourLibrary }: RootState) => yourLibrary.mySchedules,
  ],
  (station, playlist, schedule): MediaLists => ({ station, playlist, schedule }),
);

type AllowedMedia = Pick<Zone, AuthorizedList>;

/** Returns the media that all of these zones may play; without zones, none. */
export function keepAllowed(media: MediaLists, zones: readonly AllowedMedia[]): MediaLists {
  const keep = (type: AuthorizedMediaType) => {
    const allowed = zones.map(zone => new Set(zone[MEDIA_KINDS[type].zoneList]));
    return zones.length ? media[type].filter(({ id }) => allowed.every(ids => ids.has(id))) : [];
  };
  return { station: keep('station'), playlist: keep('playlist'), schedule: keep('schedule') };
}

export const hasMedia = (media: MediaLists) => OWN_KINDS.some(type => media[type].length > 0);

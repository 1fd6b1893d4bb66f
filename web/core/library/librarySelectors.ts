import { createSelector, lruMemoize } from '@reduxjs/toolkit';
import i18next from 'i18next';
import { selectIsBrandAdmin, selectUserId } from '../auth/authSelectors';
import { matches } from '../comparable';
import { findKind, MEDIA_KINDS, ZONE_LISTS } from '../mediaKinds';
import type { Playlist } from '../playlists/playlistTypes';
import type { RootState } from '../store/rootState';
import { selectZones } from '../zones/zonesSelectors';
import type { AuthorizedList, MediaContext, Zone } from '../zones/zoneTypes';
import { buildBannedPlaylist, buildLikedPlaylist, sortLibraryItems } from './libraryRules';
import type { LibraryFilter, LibraryItem, MarkedTrack } from './libraryTypes';

export const selectIsTrackLiked = ({ likedSongs }: RootState, trackId: string) =>
  Boolean(likedSongs.ids[trackId]);
export const selectIsTrackBanned = ({ bannedSongs }: RootState, trackId: string) =>
  Boolean(bannedSongs.ids[trackId]);

const selectStations = ({ yourLibrary }: RootState) => yourLibrary.myStations;
const selectSchedules = ({ yourLibrary }: RootState) => yourLibrary.mySchedules;
export const selectAllMyPlaylists = ({ yourLibrary }: RootState) => yourLibrary.myPlaylists;
export const selectMySharedPlaylists = ({ yourLibrary }: RootState) => yourLibrary.mySharedPlaylists;

type Owned = Pick<Playlist, 'id' | 'owner'>;

/**
 * Tells whether a playlist belongs to another user. For brand admins, or if the owner is missing, the service's list
 * of shared playlists decides.
 */
const selectIsOthers = createSelector(
  [selectUserId, selectIsBrandAdmin, selectMySharedPlaylists],
  (userId, isBrandAdmin, shared) => {
    const sharedIds = new Set(shared.map(({ id }) => id));
    return ({ id, owner }: Owned) => {
      if (!userId || owner?._id === userId) return false;
      return sharedIds.has(id) || (owner?._id !== undefined && !isBrandAdmin);
    };
  },
);

/** Another user shares this playlist: it can be played, but not edited. */
export const selectIsSharedWithMe = (state: RootState, playlist: Owned) => selectIsOthers(state)(playlist);

/** Playlists that tracks can be added to. */
export const selectEditablePlaylists = createSelector(
  [selectAllMyPlaylists, selectIsOthers],
  (playlists, isOthers) => playlists.filter(playlist => !isOthers(playlist)),
);

export const selectMyStationsLoading = ({ yourLibrary }: RootState) => yourLibrary.myStationsLoading;
export const selectMyPlaylistsLoading = ({ yourLibrary }: RootState) => yourLibrary.myPlaylistsLoading;
export const selectMySchedulesLoading = ({ yourLibrary }: RootState) => yourLibrary.mySchedulesLoading;
export const selectLibraryLoading = (state: RootState) =>
  selectMyStationsLoading(state) || selectMyPlaylistsLoading(state) || selectMySchedulesLoading(state);

/** Without the playlists that others share. */
export const selectOwnPlaylists = createSelector(
  [selectAllMyPlaylists, selectMySharedPlaylists],
  (playlists, shared) => {
    const sharedIds = new Set(shared.map(({ id }) => id));
    return playlists.filter(({ id }) => !sharedIds.has(id));
  },
);

/** Brand admins see all their items, other users those that the current zone may play. */
const createVisibleSelector = <T extends LibraryItem>(
  selectItems: (state: RootState) => T[],
  list: AuthorizedList,
) =>
  createSelector(
    [
      selectItems,
      selectIsBrandAdmin,
      ({ zones }: RootState) => zones.currentZone?.[list],
      ({ yourLibrary }: RootState) => yourLibrary.orderBy,
      ({ yourLibrary }: RootState) => yourLibrary.orderDirection,
    ],
    (items, isBrandAdmin, authorized, orderBy, direction) => {
      const allowed = new Set(authorized);
      const visible = isBrandAdmin ? items : items.filter(({ id }) => allowed.has(id));
      return sortLibraryItems(visible, orderBy, direction);
    },
  );

export const selectMyStations = createVisibleSelector(selectStations, 'authorizedStations');
export const selectMyPlaylists = createVisibleSelector(selectOwnPlaylists, 'authorizedPlaylists');
export const selectMySchedules = createVisibleSelector(selectSchedules, 'authorizedSchedules');

export const selectMyStationsCount = (state: RootState) => selectMyStations(state).length;
export const selectMyPlaylistsCount = (state: RootState) => selectMyPlaylists(state).length;
export const selectMySchedulesCount = (state: RootState) => selectMySchedules(state).length;

const selectAllItems = createSelector(
  [selectStations, selectAllMyPlaylists, selectMySharedPlaylists, selectSchedules],
  (...lists): LibraryItem[] => lists.flat(),
);

/** If several lists contain an item, the record in the first of these lists is used. */
const selectItemsById = createSelector(
  [selectAllItems],
  items => new Map(items.toReversed().map(item => [item.id, item])),
);

export const selectLibraryItemById = (state: RootState, id: string | null | undefined) =>
  id ? selectItemsById(state).get(id) : undefined;

export const selectLibraryItemName = (state: RootState, id: string | null | undefined) =>
  selectLibraryItemById(state, id)?.name;

/** Ids of the library's stations and playlists, and of the pre-made items that they were copied from. */
export const selectLibraryItemIds = createSelector(
  [selectStations, selectAllMyPlaylists, selectMySharedPlaylists],
  (...lists) =>
    new Set(
      lists
        .flat()
        .flatMap(({ id, preMadeOriginId }) => [id, preMadeOriginId])
        .filter(id => id !== undefined && id !== ''),
    ),
);

function findItem(state: RootState, media: MediaContext | null | undefined): LibraryItem | null {
  const item = selectLibraryItemById(state, media?.id);
  return item && media && MEDIA_KINDS[item.type].type === findKind(media.type)?.own ? item : null;
}

export const selectPlayingLibraryItem = (state: RootState) => findItem(state, state.player.mediaToPlay);

/** Null for pre-made media, which aren't part of the library. */
export const selectLibraryItemByMedia = (state: RootState, media: MediaContext | null | undefined) =>
  media?.type.startsWith('premade') ? null : findItem(state, media);

// Functions instead of constants, because the names change with the language.
const likedName = () => i18next.t('LIKED_SONGS', { ns: 'navbar' });
const bannedName = () => i18next.t('BANNED_SONGS', { ns: 'navbar' });

const NO_TRACKS: string[] = [];
const selectLove = ({ auth }: RootState) => auth.user?.love ?? NO_TRACKS;
const toIds = (tracks: MarkedTrack[]) => tracks.map(({ id }) => id);

export const selectLikedPlaylist = createSelector(
  [likedName, ({ likedSongs }: RootState) => likedSongs.items, selectLove],
  (name, items, love) => buildLikedPlaylist(name, items.length > 0 ? toIds(items) : love),
);

export const selectBannedPlaylist = createSelector(
  [bannedName, ({ bannedSongs }: RootState) => bannedSongs.items],
  (name, items) => buildBannedPlaylist(name, toIds(items)),
);

/** The library panel uses the ids in the user's record, without loading the tracks. */
const selectLovePlaylist = createSelector([likedName, selectLove], buildLikedPlaylist);

const selectVisibleItems = createSelector(
  [selectMyStations, selectMyPlaylists, selectMySchedules],
  (stations, playlists, schedules) => ({
    stations,
    playlists,
    schedules,
    isEmpty: stations.length + playlists.length + schedules.length === 0,
  }),
);

type VisibleItems = ReturnType<typeof selectVisibleItems>;

const createMatch = (search: string, fields: ('name' | 'description')[]) => (item: LibraryItem) =>
  matches(search, ...fields.map(field => item[field]));

const hasTracks = ({ tracks }: Playlist) => tracks.length > 0;

/** `marked` are the playlists of liked and banned tracks. */
function filterItems(
  { stations, playlists, schedules }: VisibleItems,
  marked: Playlist[],
  filter: LibraryFilter,
  search: string,
): LibraryItem[] {
  const nameMatches = createMatch(search, ['name']);
  switch (filter) {
    case 'STATIONS':
      return stations.filter(nameMatches);
    case 'PLAYLISTS':
      return playlists.filter(nameMatches);
    case 'SCHEDULES':
      return schedules.filter(nameMatches);
    case 'DOWNLOADED':
      // Downloads are not in the store: the components get them from the desktop host.
      return [];
    default:
      return [...playlists, ...marked.filter(hasTracks), ...schedules, ...stations].filter(
        createMatch(search, ['name', 'description']),
      );
  }
}

const haveSameLists = (zones: Zone[], others: Zone[]) =>
  zones.length === others.length &&
  zones.every((zone, at) => {
    const other = others[at];
    return zone.name === other?.name && ZONE_LISTS.every(list => zone[list] === other[list]);
  });

/**
 * Zones change with every new track. Sorting only needs their names and the media that they may play, so other changes
 * are ignored.
 */
const selectZoneLists = createSelector([selectZones], zones => [...zones], {
  memoize: lruMemoize,
  memoizeOptions: { equalityCheck: haveSameLists },
});

const NO_ZONES: Zone[] = [];

export const selectLibraryPageItems = createSelector(
  [
    selectVisibleItems,
    selectLikedPlaylist,
    selectBannedPlaylist,
    ({ auth }: RootState) => auth.user !== null,
    ({ zones }: RootState) => zones.currentZone !== null,
    ({ yourLibrary }: RootState) => yourLibrary.pageFilter,
    ({ yourLibrary }: RootState) => yourLibrary.pageSearch,
    ({ yourLibrary }: RootState) => yourLibrary.pageOrderBy,
    ({ yourLibrary }: RootState) => yourLibrary.pageOrderDirection,
    (state: RootState) =>
      state.yourLibrary.pageOrderBy === 'enabledZones' ? selectZoneLists(state) : NO_ZONES,
  ],
  (visible, liked, banned, isSignedIn, hasZone, filter, search, orderBy, direction, zones): LibraryItem[] => {
    if (!isSignedIn) return [];
    const sort = (items: LibraryItem[]) => sortLibraryItems(items, orderBy, direction, zones);
    const isWanted = createMatch(search, ['name', 'description']);
    if (filter === 'TRACKS') return sort([liked, banned].filter(isWanted));
    if (!hasZone) return [];
    if (visible.isEmpty) return sort([liked, ...[banned].filter(hasTracks)].filter(isWanted));
    return sort(filterItems(visible, [liked, banned], filter, search));
  },
);

export const selectLibraryPanelItems = createSelector(
  [
    selectVisibleItems,
    selectLovePlaylist,
    ({ auth, zones }: RootState) => auth.user !== null && zones.currentZone !== null,
    ({ yourLibrary }: RootState) => yourLibrary.filter,
    ({ yourLibrary }: RootState) => yourLibrary.search,
    ({ yourLibrary }: RootState) => yourLibrary.orderBy,
    ({ yourLibrary }: RootState) => yourLibrary.orderDirection,
  ],
  (visible, liked, isReady, filter, search, orderBy, direction): LibraryItem[] => {
    if (!isReady) return [];
    if (visible.isEmpty) return [liked];
    return sortLibraryItems(filterItems(visible, [liked], filter, search), orderBy, direction);
  },
);

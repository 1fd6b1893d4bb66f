import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { guardedClick } from '../../core/auth/guardedClick';
import { selectEditablePlaylists } from '../../core/library/librarySelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { PlaylistIcon } from '../../kit/icons/mediaIcons';
import { buildSearchableMenuItems } from '../../kit/menus/searchableMenu';

type PlaylistEntriesOptions = {
  searchKey: string;
  /** The playlist that contains the tracks: the menu leaves it out. Undefined: the open playlist; null: none. */
  playlistId?: string | null;
  addToNew: () => AppThunk<unknown>;
  addTo: (playlistId: string) => AppThunk<unknown>;
};

/** The submenu of an entry that adds tracks to a playlist. */
export function usePlaylistEntries({ searchKey, playlistId, addToNew, addTo }: PlaylistEntriesOptions) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const [searchQuery, setSearchQuery] = useState('');
  const playlists = useAppSelector(selectEditablePlaylists);
  const currentId = useAppSelector(({ playlist }) =>
    playlistId === undefined ? playlist.playlist?.id : playlistId,
  );

  return buildSearchableMenuItems({
    items: playlists.filter(({ id }) => id !== currentId),
    searchKey,
    searchQuery,
    onSearchChange: setSearchQuery,
    searchPlaceholder: t('Search playlists'),
    noResultsLabel: t('No results found'),
    leadingItem: {
      key: 'new',
      icon: <PlusIcon size={18} />,
      label: t('New playlist'),
      onClick: () =>
        dispatch(guardedClick('openLoginTooltip', 'playlist:create', () => void dispatch(addToNew()))),
    },
    mapItem: ({ id, name }) => ({
      key: id,
      icon: <PlaylistIcon size={18} />,
      label: name,
      onClick: () =>
        dispatch(guardedClick('openLoginTooltip', 'playlist:edit', () => void dispatch(addTo(id)))),
    }),
    dividerKey: 'playlist-divider',
  });
}

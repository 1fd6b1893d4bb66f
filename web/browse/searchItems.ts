/*
 * Turns one search hit of whatever kind into what the interface needs: a title, a cover, a route
 * and something to play, and handles opening it. The route and play helpers split off categories
 * first, since these have a page of their own but nothing to play. Opening starts playback for a
 * track and navigates for everything else.
 */
import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../core/config';
import { findKind, mediaToRoute } from '../core/mediaKinds';
import { searchHistoryActions } from '../core/search/searchHistorySlice';
import { useAppDispatch } from '../core/store/hooks';
import { getMediaType } from '../media/mediaItemDisplay';
import { pressPlay, type PlayContext } from '../playback/start/pressPlay';
import { getCatalogItemRoute, isCatalogCategory, type FoundItem } from './catalogue';

/** Translation keys for the kinds of results. */
export const KIND_TEXTS: Record<FoundItem['type'], string> = {
  TRACK: 'search:Song',
  STATION: 'playlist:Station',
  'PREMADE-STATION': 'playlist:Station',
  PLAYLIST: 'playlist:Playlist',
  PREMADE_PLAYLIST: 'playlist:Playlist',
  SCHEDULE: 'playlist:Schedule',
  GENRE: 'meta:genre.title',
  MOOD: 'meta:mood.title',
  BUSINESS_TYPE: 'meta:business_type.title',
};

export const searchItemTitle = (item: FoundItem) => (item.type === 'TRACK' ? item.title : item.name);

/**
 * The `||` also skips an empty `coverImage`; the picture of the kind comes next and the default
 * cover last.
 */
export const searchItemCover = ({ type, coverImage }: FoundItem) =>
  coverImage || (findKind(type)?.image ?? DEFAULT_COVER_IMAGE);

/** Tracks have no page of their own. */
export function getSearchItemRoute(item: FoundItem): string | null {
  if (isCatalogCategory(item)) return getCatalogItemRoute(item);
  return mediaToRoute(item);
}

/** What the item's play button plays; categories have none. */
export function getSearchItemPlayContext(item: FoundItem): PlayContext | null {
  if (isCatalogCategory(item)) return null;
  if (item.type === 'TRACK') return { songs: [item], index: 0 };
  const type = getMediaType(item);
  // A null type passes through as null, so callers have to check the context before playing it.
  return type && { mediaToPlay: { type, id: item.id } };
}

/** Plays a track, or opens the page of any other item. All but categories are added to the search history. */
export function useOpenSearchItem() {
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  return useCallback(
    (item: FoundItem) => {
      // Comes before the branch for tracks, which returns early, so that they get into the history
      // as well.
      if (!isCatalogCategory(item)) dispatch(searchHistoryActions.setItem(item));
      if (item.type === 'TRACK') {
        const context = { songs: [item], index: 0 };
        void dispatch(pressPlay({ context, isCurrent: false, image: item.coverImage }));
        return;
      }
      // Without a route the user stays on the current page, though the item has been recorded by
      // then.
      const path = getSearchItemRoute(item);
      if (path) void navigate(path);
    },
    [dispatch, navigate],
  );
}

import { useCallback, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { searchHistoryActions } from '../core/search/searchHistorySlice';
import { useAppDispatch } from '../core/store/hooks';
import { isExternalTrack } from '../core/tracks/trackRules';
import type { Track } from '../core/tracks/trackTypes';
import { TagChip } from '../kit/chips/TagChip';
import { NoticeIcon } from '../kit/icons/signIcons';
import { ItemContextMenu } from '../kit/menus/itemMenus';
import type { MediaItem } from '../media/mediaItem';
import {
  useIsStreamingDeviceConnected,
  useLicensingNote,
  usePreviewUrl,
} from '../library/tracks/rows/previewHooks';
import { isCatalogCategory, type FoundItem } from './catalogue';
import { useOpenSearchItem } from './searchItems';

/** A right click opens the item's menu, if there is one. */
export const FoundItemMenu = ({ item, children }: { item: FoundItem; children: ReactNode }) =>
  isCatalogCategory(item) ? children : <ItemContextMenu item={item}>{children}</ItemContextMenu>;

/** For tracks that can't be played in full yet. */
export function LicensingTag({ track }: { track: Track }) {
  const { t } = useTranslation('search');
  const note = useLicensingNote(track);
  return <TagChip size="tiny" icon={<NoticeIcon size={10} />} text={t('Licensing')} tooltip={note} />;
}

/** Tracks that are still being licensed have a preview at most, and devices can't play previews. */
export function useCanPlay(item: FoundItem): boolean {
  const track = item.type === 'TRACK' && isExternalTrack(item) ? item : null;
  const previewUrl = usePreviewUrl(track);
  const isDeviceConnected = useIsStreamingDeviceConnected();
  return !track || (previewUrl !== null && !isDeviceConnected);
}

/** Returns the click handler for cards of search results. */
export function useOpenFoundCard() {
  const open = useOpenSearchItem();
  const dispatch = useAppDispatch();
  return useCallback(
    (item: MediaItem) => {
      // Cards of pre-made stations open their page by themselves.
      if (item.type === 'PREMADE-STATION') dispatch(searchHistoryActions.setItem(item));
      else open(item);
    },
    [open, dispatch],
  );
}

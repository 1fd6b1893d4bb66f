/*
 * Deletes playlists, stations and schedules after a confirmation, then tells the store and leaves
 * the item's page if it is open. `askToRemove` opens the dialog, and its OK runs `remove`. If the
 * service refuses because a playlist or station is in use, the refusal is kept in state and
 * becomes `inUseModal`, whose `replace` puts another item in its place before deleting. The caller
 * has to render `inUseModal`, or such a refusal shows nothing.
 */
import i18next from 'i18next';
import { useState } from 'react';
import { useNavigate, type NavigateFunction } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { logError } from '../../core/log';
import { allowGone } from '../../core/pages/leaveIfGone';
import { getCurrentPath, ROUTES } from '../../core/pages/routes';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { schedulesApi } from '../../core/schedules/schedulesApi';
import { stationsApi } from '../../core/stations/stationsApi';
import { useAppDispatch } from '../../core/store/hooks';
import { itemGone } from '../../core/store/serviceEvents';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast, showGeneralError, showSuccessToast } from '../../core/toasts';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import type { AuthorizedMediaType } from '../../core/zones/zoneTypes';
import { showConfirmModal } from '../../kit/dialogs/showConfirmModal';
import { loadModule } from '../../texts/loadModule';
import type { InUseModal } from './InUseModal';
import { mediaApi, type MediaReplacement } from './mediaApi';
import { readUsage, type Usage } from './usage';

/**
 * `satisfies` makes the compiler demand an entry for each media type, and `ItemType` is derived
 * from these keys.
 */
const REMOVALS = {
  playlist: playlistsApi.deletePlaylist,
  station: stationsApi.deleteStation,
  schedule: schedulesApi.deleteSchedule,
} satisfies Record<AuthorizedMediaType, object>;

type ItemType = keyof typeof REMOVALS;

type Removed = {
  id: string;
  /**
   * The id in the URL, if it differs from `id`: the page of a pre-made station shows its copy in the user's library.
   */
  pageId?: string;
};

/**
 * `askToRemove` takes out the two optional settings at the end and hands the three texts to the
 * dialog.
 */
type Question = {
  title: string;
  content: string;
  okText: string;
  /** The dialog closes with the click on OK instead of waiting for the response. */
  closesAtOnce?: boolean;
  /** Delay before the item's page closes, so that the success message appears first. Default: 100. */
  leavesAfterMs?: number;
};

/**
 * Looks the text up at the moment of the call and needs no hook, so it also works in callbacks
 * that run after a response.
 */
const t = (key: string) => i18next.t(key, { ns: 'playlist' });

/** If the page of the deleted item is open, goes to the home page or the brand's library. */
const leavePageOf =
  (type: ItemType, { id, pageId }: Removed, navigate: NavigateFunction): AppThunk =>
  (_, getState) => {
    // Compares whole segments of the path: the id "12" doesn't match a page that ends in "/123".
    const path = getCurrentPath().split('/');
    if (!path.includes(id) && !(pageId && path.includes(pageId))) return;
    // Playlists lead to the home page even for a brand admin.
    const hasOwnLibrary = type !== 'playlist' && selectIsBrandAdmin(getState());
    // Replaces the history entry, so that the Back button doesn't return to the page of the
    // deleted item.
    void navigate(hasOwnLibrary ? ROUTES.BRAND_LIBRARY : ROUTES.HOME, { replace: true });
  };

/**
 * Holds the loaded component next to its data, so the dialog can render as soon as a refusal is
 * set.
 */
type Refusal = { item: Removed; usage: Usage; Modal: typeof InUseModal };

/** Removes items from the library. If an item is in use, `inUseModal` offers to replace it first. */
export function useRemoval(type: ItemType) {
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const [refusal, setRefusal] = useState<Refusal | null>(null);

  const showUsage = async (item: Removed, usage: Usage) => {
    try {
      // The dialog's module is loaded at the first need. The refusal is set after that, so a
      // failed load leaves no dialog behind, just the general error.
      const { InUseModal: Modal } = await loadModule(() => import('./InUseModal'));
      setRefusal({ item, usage, Modal });
    } catch (error) {
      logError('Failed to load the dialog of what is in use:', error);
      showGeneralError();
    }
  };
  const close = () => setRefusal(null);

  const remove = async (item: Removed, leavesAfterMs: number) => {
    try {
      await allowGone(REMOVALS[type](item.id));
    } catch (error) {
      // A schedule is never checked for usage, so its failed deletion ends in the plain error
      // message.
      const usage = type === 'schedule' ? null : readUsage(error);
      // Returns before `itemGone`, because the item still exists.
      if (usage) return showUsage(item, usage);
      logError(`Failed to delete a ${type}:`, error);
      return showErrorToast(t(`Failed to delete ${type}`), type);
    }
    dispatch(itemGone({ id: item.id }));
    showSuccessToast(t('Removed from Your Library'), type);
    // The path is read when the timer fires, not now. A user who has moved to another page in the
    // meantime stays there.
    setTimeout(() => dispatch(leavePageOf(type, item, navigate)), leavesAfterMs);
  };

  const askToRemove = (item: Removed, { closesAtOnce, leavesAfterMs = 100, ...texts }: Question) =>
    showConfirmModal({
      ...texts,
      cancelText: t('Cancel'),
      // The dialog waits for the promise returned here. `remove` handles a failed deletion itself,
      // so the dialog closes then too. With `closesAtOnce`, the function resolves while the
      // deletion is still running.
      onOk: async () => {
        const removal = remove(item, leavesAfterMs);
        if (!closesAtOnce) await removal;
      },
    });

  const replace = async (item: Removed, replacement: MediaReplacement) => {
    try {
      // The replacement comes first: if it fails, nothing is deleted. A failure of either step
      // shows the same message and leaves the dialog open.
      await mediaApi.replaceMedia(replacement);
      await REMOVALS[type](item.id);
    } catch (error) {
      logError(`Failed to replace a ${type}:`, error);
      return showErrorToast(t('Failed to replace item'), type);
    }
    showSuccessToast(t('Item replaced successfully'), type);
    close();
    dispatch(itemGone({ id: item.id }));
    dispatch(reloadZones());
    // Leaves the page without the delay that `remove` has.
    dispatch(leavePageOf(type, item, navigate));
  };

  const inUseModal = refusal && type !== 'schedule' && (
    <refusal.Modal
      {...refusal.usage}
      fromId={refusal.item.id}
      fromType={type}
      enableZoneNavigation={type === 'playlist'}
      onReplace={replacement => replace(refusal.item, replacement)}
      onCancel={close}
    />
  );
  return { askToRemove, inUseModal };
}

/**
 * Passes on the current zone's id as the active one, or undefined if there is no current zone.
 */
const reloadZones = (): AppThunk => (dispatch, getState) =>
  void dispatch(fetchUserZones({ activeZoneId: getState().zones.currentZone?.id, shouldRefresh: true }));

/*
 * Builds the menu of a playlist from what it is to the user: their own, shared with them, or
 * pre-made. The outer component stays mounted and holds the dialogs; the entries are mounted only
 * while the menu is open, and report back through callbacks when one of them needs a dialog or a
 * removal. They first derive a set of flags from the store, the permissions and the current path,
 * and then pick the entries by these flags. The finished groups go to a render function supplied
 * by the caller.
 */
import { useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useGuardedClick } from '../../core/auth/guardedClick';
import { requirePermission, useHasPermission } from '../../core/auth/permissions';
import { fetchSyncablePlaylists } from '../../core/library/libraryOperations';
import { findHeldItem } from '../../core/library/libraryRules';
import { selectAllMyPlaylists, selectIsSharedWithMe } from '../../core/library/librarySelectors';
import { editPlaylistModalActions } from '../../core/modals/editPlaylistModalSlice';
import { getCurrentPath, pathTo, ROUTES } from '../../core/pages/routes';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import {
  AddCircleIcon,
  AddToQueueIcon,
  CheckCircleIcon,
  EditIcon,
  ShareIcon,
  TrashIcon,
} from '../../kit/icons/actionIcons';
import { StationIcon } from '../../kit/icons/mediaIcons';
import { SyncIcon } from '../../kit/icons/packageIcons';
import { SharePlaylistModal } from '../../kit/menus/itemMenus';
import type { ItemMenuProps } from '../../kit/menus/registeredMenus';
import { joinMenuGroups } from '../../kit/menus/joinMenuGroups';
import { DuplicateDialog, SyncDialog } from '../sharing/ClientDialogs';
import { addPremadePlaylist, copyPlaylist, createStationFromPlaylist } from './libraryAdditions';
import { useMenuTexts } from './useMenuTexts';
import { usePlayToEntry } from './usePlayToEntry';
import { useRemoval } from './useRemoval';
import { useZoneEntries } from './useZoneEntries';

type PlaylistMenuProps = ItemMenuProps<Playlist | PremadePlaylist>;
type Dialog = 'share' | 'duplicate' | 'sync';

/** The menu of a playlist, in cards, in rows and on its page. */
export function PlaylistActionsMenu({ isOpen, ...menu }: PlaylistMenuProps) {
  // Kept here and not in `Entries`, which unmounts when the menu closes: a dialog opened from an
  // entry has to outlast it. One value for all three means that only one can be open.
  const [dialog, setDialog] = useState<Dialog | null>(null);
  const { askToRemove, inUseModal } = useRemoval('playlist');
  const close = () => setDialog(null);
  const { item } = menu;
  // Mounting `Entries` only while open also spares closed menus its store subscriptions and the
  // request for syncable playlists. Pre-made playlists have no dialogs.
  return (
    <>
      {isOpen && <Entries {...menu} onRemove={askToRemove} onDialog={setDialog} />}
      {inUseModal}
      {item.type === 'PLAYLIST' && (
        <>
          {dialog === 'share' && <SharePlaylistModal isOpen playlist={item} onClose={close} />}
          {dialog === 'duplicate' && <DuplicateDialog playlistId={item.id} onClose={close} />}
          {dialog === 'sync' && <SyncDialog playlistId={item.id} onClose={close} />}
        </>
      )}
    </>
  );
}

type EntriesProps = Omit<PlaylistMenuProps, 'isOpen'> & {
  onRemove: ReturnType<typeof useRemoval>['askToRemove'];
  onDialog: (dialog: Dialog) => void;
};

/**
 * `children` is a function that receives the entries and returns what to render, hence the name
 * `show`.
 */
function Entries({ item: playlist, zoneId, onRemove, onDialog, children: show }: EntriesProps) {
  const { id, name } = playlist;
  const t = useMenuTexts();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const isPlaylist = playlist.type === 'PLAYLIST';
  const isSharedWithMe = useAppSelector(state => isPlaylist && selectIsSharedWithMe(state, playlist));
  /** The playlist in the user's library. For a pre-made playlist this is its copy. */
  const held = useAppSelector(state => findHeldItem(selectAllMyPlaylists(state), id));
  // Compares ids, so a pre-made playlist held as a copy with another id does not count as in the
  // library here, although `held` is set.
  const isInLibrary = held?.id === id;
  // Both type and id must match, since the player may hold other kinds of media. A playing
  // playlist can't be deleted.
  const isPlaying = useAppSelector(
    ({ player: { mediaToPlay } }) => mediaToPlay?.type === 'playlist' && mediaToPlay.id === id,
  );
  const canCreate = useHasPermission('playlist:create');
  const canCreateStations = useHasPermission('station:create');
  // Sharing a private playlist also publishes it, which needs the permission to edit.
  const canPublish = useHasPermission('playlist:edit');
  // A playlist that is already shared needs no edit permission; one with another visibility does.
  const isSharable = isPlaylist && (canPublish || playlist.visibility === 'shared');
  // The hook stands first on purpose. Behind `isSharable &&` it would be skipped in some renders,
  // and React needs the same hooks in each one.
  const canShare = useHasPermission('playlist:share') && isSharable;
  const isDeviceZone = useAppSelector(state => isStreamingDeviceZone(selectCurrentZone(state)));
  // False until the list has loaded, so the sync entry may appear while the menu is already open.
  const canSync = useAppSelector(({ yourLibrary }) => yourLibrary.syncablePlaylists.length > 0);
  const hasClients = useAppSelector(state => selectIsBrandAdmin(state) && state.users.users.length > 0);
  useSyncablePlaylists(hasClients);

  // Read from the path when rendering. On such a page even a real playlist is not treated as the
  // user's own, so the entries to edit, delete and share it are left out.
  const isOnPremadePage = getCurrentPath().startsWith(pathTo(ROUTES.PREMADE_PLAYLIST, ''));
  const isOwn = isPlaylist && !isSharedWithMe && !isOnPremadePage;
  // A playlist shared with the user is offered for copying without `canCreate`, but the click
  // still asks for that permission. Other playlists need to be in the library and the permission
  // up front.
  const canCopy = isSharedWithMe || (isInLibrary && isPlaylist && canCreate);

  // Called for everybody because it is a hook; brand admins just don't get to see the result.
  const zones = useZoneEntries({ type: 'playlist', id }, zoneId);
  // Plays the library copy if there is one. A pre-made playlist `p` with a copy `c` is played as
  // playlist `c`; without a copy it is played as pre-made playlist `p`.
  const playTo = usePlayToEntry(
    { ...playlist, id: held?.id ?? id },
    !isPlaylist && !held ? 'premadePlaylist' : 'playlist',
  );

  const press = useGuardedClick();
  const makeStation = async () => {
    const station = await createStationFromPlaylist(playlist);
    // Without a station in the result the user stays on the page.
    if (station?.id) void navigate(pathTo(ROUTES.STATION, station.id));
  };
  // Shared by two entries with the same question. Deleting passes no delay, removing from the
  // library passes 0; these are different values for `useRemoval`, so keep them apart.
  const remove = (leavesAfterMs?: number) =>
    onRemove(
      { id },
      {
        title: t('Delete playlist'),
        content: t('Are you sure you want to delete "{{name}}"? This action cannot be undone.', { name }),
        okText: t('Delete', { ns: 'account' }),
        leavesAfterMs,
      },
    );

  // Each array is a group, and an entry whose condition fails leaves `false` in it. Removing and
  // adding exclude each other through `isInLibrary`, and neither is offered when the menu belongs
  // to a zone. A pre-made playlist that is not in the library thus gets the entries to add it, to
  // play it and to queue it, the last one disabled with a reason as its title.
  return show(
    joinMenuGroups(
      [
        isOwn && {
          key: 'edit',
          icon: <EditIcon size={18} />,
          label: t('Edit details'),
          onClick: press('openLoginTooltip', 'playlist:edit', () =>
            dispatch(editPlaylistModalActions.setPlaylist({ playlist })),
          ),
        },
        canCopy && {
          key: 'copy',
          icon: <AddCircleIcon size={18} />,
          label: t('Duplicate playlist'),
          onClick: press('openLoginButton', 'playlist:create', () => dispatch(copyPlaylist(id))),
        },
        isPlaylist &&
          canCreateStations && {
            key: 'station',
            icon: <StationIcon size={18} />,
            label: t('Create station from playlist'),
            onClick: press('openLoginButton', 'station:create', () => void makeStation()),
          },
        isOwn && {
          key: 'delete',
          icon: <TrashIcon size={18} />,
          label: t('Delete playlist'),
          danger: true,
          disabled: isPlaying,
          title: isPlaying ? t('Currently playing', { ns: 'zones' }) : undefined,
          onClick: press('openLoginTooltip', 'playlist:delete', () => remove()),
        },
      ],
      [
        isOwn &&
          canShare && {
            key: 'share',
            icon: <ShareIcon size={18} />,
            label: t('Share to {{locations}}'),
            // Asks for the permission once more at the click. The dialog itself is rendered by the
            // parent.
            onClick: () => requirePermission('playlist:share', () => onDialog('share')),
          },
      ],
      [
        isOwn &&
          hasClients && {
            key: 'duplicate-to',
            icon: <AddCircleIcon size={18} />,
            label: t('Duplicate to'),
            // `hasClients` already limits this entry and the next one to brand admins.
            onClick: () => onDialog('duplicate'),
          },
        isOwn &&
          hasClients &&
          canSync && {
            key: 'sync-to',
            icon: <SyncIcon size={18} />,
            label: t('Sync to'),
            // Offered only if there are copies to sync to, whereas duplicating needs just a
            // client.
            onClick: () => onDialog('sync'),
          },
      ],
      [
        ...((isOwn || isSharedWithMe) && !isBrandAdmin ? zones : []),
        !isOwn &&
          !zoneId &&
          isInLibrary &&
          !isSharedWithMe && {
            key: 'remove',
            icon: <CheckCircleIcon size={18} />,
            label: t('Remove from Your Library'),
            onClick: press('openLoginTooltip', 'playlist:delete', () => remove(0)),
          },
        !isOwn &&
          !zoneId &&
          !isInLibrary && {
            key: 'add',
            icon: <AddCircleIcon size={18} />,
            label: t('Add to Your Library'),
            onClick: press('openLoginButton', 'playlist:create', () => dispatch(addPremadePlaylist(id))),
          },
      ],
      playTo,
      [
        !isDeviceZone && {
          key: 'queue',
          icon: <AddToQueueIcon size={18} />,
          label: t('Add to queue'),
          disabled: true,
          title: t('Only single tracks can be added to the queue'),
        },
      ],
    ),
  );
}

/** Loads the list of playlist copies in the accounts of clients. */
function useSyncablePlaylists(isWanted: boolean) {
  const dispatch = useAppDispatch();
  // A list that is being loaded does not count as missing, so a second menu doesn't send the same
  // request.
  const isMissing = useAppSelector(
    ({ yourLibrary }) => yourLibrary.syncablePlaylists.length === 0 && !yourLibrary.syncablePlaylistsLoading,
  );
  // Runs when the menu opens, and again if `isWanted` turns true later, for example when the users
  // arrive in the store while it is open. `isMissing` is read at that moment.
  useEffect(() => {
    if (isWanted && isMissing) void dispatch(fetchSyncablePlaylists());
    // oxlint-disable-next-line react/exhaustive-deps -- once per opening: an empty list would be loaded again and again
  }, [isWanted]);
}

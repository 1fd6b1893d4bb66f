import type { UnknownAction } from '@reduxjs/toolkit';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { Permission } from '../../core/auth/authTypes';
import { requirePermission, useHasPermission } from '../../core/auth/permissions';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { selectAllMyPlaylists, selectIsTrackLiked } from '../../core/library/librarySelectors';
import { trackReportModalActions } from '../../core/modals/trackReportModalSlice';
import { useIsOffline } from '../../core/network';
import { isExternalTrack } from '../../core/search/searchRules';
import type { AppThunk } from '../../core/storeTypes';
import { uiActions } from '../../core/ui/uiActions';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { AddToQueueIcon, HeartIcon, PlusIcon, TrashIcon } from '../../kit/icons/actionIcons';
import { PlaylistIcon } from '../../kit/icons/mediaIcons';
import { ReportIcon } from '../../kit/icons/packageIcons';
import { joinMenuGroups } from '../../kit/menus/joinMenuGroups';
import type { MenuItems } from '../../kit/menus/searchableMenu';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import { putIntoQueue, takeOutOfQueue } from './changeQueue';
import type { QueuedTrack } from '../state/playerTypes';
import { addToNewPlaylist, addToPlaylist, changeLike } from './trackMenuOperations';

type TrackMenu = {
  track: QueuedTrack;
  /** What else is selected in the queue: it is removed together with a row that belongs to it. */
  selectedQueueIds?: readonly number[];
  /** Without it the menu is that of the playing track, which stands in no list. */
  queueAction?: 'remove' | 'add';
};

type QueueItemMenuProps = TrackMenu & {
  trigger?: ('click' | 'contextMenu')[];
  /** One element. */
  children: ReactNode;
};

/** What can be done with a track of the queue or the history. */
export const QueueItemMenu = ({ trigger, children, ...menu }: QueueItemMenuProps) => (
  <ActionMenuDropdown trigger={trigger} items={show => <TrackEntries {...menu}>{show}</TrackEntries>}>
    {children}
  </ActionMenuDropdown>
);

function TrackEntries({ children: show, ...menu }: TrackMenu & { children: ShowMenu }) {
  return show(useTrackEntries(menu));
}

function useTrackEntries({ track, selectedQueueIds = [], queueAction }: TrackMenu): MenuItems {
  const { t } = useTranslation(['playlist', 'trackReport']);
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  const canLike = useHasPermission('track:like');
  const isLiked = useAppSelector(state => selectIsTrackLiked(state, track.id));
  const playlists = useAppSelector(selectAllMyPlaylists);
  const canQueue = useAppSelector(state => !isRemotePlaybackActive(state));

  const signedIn = (prompt: UnknownAction, act: () => void) => () => {
    if (isSignedIn) act();
    else dispatch(prompt);
  };
  const { openLoginButton, openLoginTooltip } = uiActions;
  const addIf = (permission: Permission, add: AppThunk<Promise<void>>) =>
    signedIn(openLoginTooltip(), () => requirePermission(permission, () => void dispatch(add)));

  const toPlaylist = {
    key: '1',
    icon: <PlusIcon size={18} />,
    label: t('Add to playlist'),
    children: [
      {
        key: 'new',
        icon: <PlusIcon size={18} />,
        label: t('New playlist'),
        onClick: addIf('playlist:create', addToNewPlaylist(track)),
      },
      ...(playlists.length > 0 ? [{ key: 'playlists', type: 'divider' as const }] : []),
      ...playlists.map(({ id, name }) => ({
        key: id,
        icon: <PlaylistIcon size={18} />,
        label: name,
        onClick: addIf('playlist:edit', addToPlaylist(id, track)),
      })),
    ],
  };
  const like = {
    key: '4',
    icon: <HeartIcon size={18} active={isLiked} />,
    label: t(isLiked ? 'Remove from Liked Songs' : 'Save to Liked Songs'),
    onClick: signedIn(openLoginButton(), () =>
      requirePermission('track:like', () => void dispatch(changeLike(track, isLiked ? 'unlike' : 'like'))),
    ),
  };
  const { id: trackId, title, artistName, coverImage } = track;
  const report = {
    key: 'report',
    icon: <ReportIcon size={18} />,
    label: t('Report track', { ns: 'trackReport' }),
    onClick: signedIn(openLoginButton(), () =>
      dispatch(trackReportModalActions.open({ trackId, title, artistName, coverImage })),
    ),
  };
  const { queueId } = track;
  const remove = {
    key: '3',
    icon: <TrashIcon size={18} />,
    label: t('Remove from queue'),
    onClick: signedIn(openLoginButton(), () => {
      const queueIds = selectedQueueIds.includes(queueId) ? [...selectedQueueIds] : [queueId];
      dispatch(takeOutOfQueue(entry => queueIds.includes(entry.queueId)));
    }),
  };
  const queue = {
    key: '3',
    icon: <AddToQueueIcon size={18} />,
    label: t('Add to queue'),
    onClick: signedIn(openLoginButton(), () => dispatch(putIntoQueue([track]))),
  };

  // The service keeps no likes of other catalogues' tracks.
  const hasLike = !isExternalTrack(track) && (queueAction !== undefined || canLike);
  return joinMenuGroups(
    isOffline ? [] : [toPlaylist, hasLike && like],
    [!isOffline && queueAction !== undefined && report],
    [queueAction === 'remove' && remove],
    [queueAction === 'add' && canQueue && queue],
  );
}

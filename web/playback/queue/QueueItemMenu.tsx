import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useGuardedClick } from '../../core/auth/guardedClick';
import { useHasPermission } from '../../core/auth/permissions';
import { selectIsTrackLiked } from '../../core/library/librarySelectors';
import { trackReportModalActions } from '../../core/modals/trackReportModalSlice';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { isExternalTrack, isServedTrack } from '../../core/tracks/trackRules';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { AddToQueueIcon, HeartIcon, PlusIcon, TrashIcon } from '../../kit/icons/actionIcons';
import { ReportIcon } from '../../kit/icons/packageIcons';
import { joinMenuGroups } from '../../kit/menus/joinMenuGroups';
import type { MenuItems } from '../../kit/menus/searchableMenu';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import { putIntoQueue, takeOutOfQueue } from './changeQueue';
import type { QueuedTrack } from '../state/playerTypes';
import { addToNewPlaylist, addToPlaylist, changeLike } from './trackMenuOperations';
import { usePlaylistEntries } from './usePlaylistEntries';

type TrackMenu = {
  track: QueuedTrack;
  /** The selected entries of the queue: "Remove" on one of them removes all. */
  selectedQueueIds?: readonly number[];
  /** Undefined for the playing track, which is not in the queue. */
  queueAction?: 'remove' | 'add';
};

type QueueItemMenuProps = TrackMenu & {
  trigger?: ('click' | 'contextMenu')[];
  /** One element. */
  children: ReactNode;
};

/** The menu of the playing track, and of tracks in the queue and the history. */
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
  const canLike = useHasPermission('track:like');
  const isLiked = useAppSelector(state => selectIsTrackLiked(state, track.id));
  const canQueue = useAppSelector(state => !isRemotePlaybackActive(state));
  const playlistEntries = usePlaylistEntries({
    searchKey: 'add-to-playlist',
    playlistId: null,
    addToNew: () => addToNewPlaylist(track),
    addTo: playlistId => addToPlaylist(playlistId, track),
  });
  const press = useGuardedClick();

  const toPlaylist = {
    key: '1',
    icon: <PlusIcon size={18} />,
    label: t('Add to playlist'),
    children: playlistEntries,
  };
  const like = {
    key: '4',
    icon: <HeartIcon size={18} active={isLiked} />,
    label: t(isLiked ? 'Remove from Liked Songs' : 'Save to Liked Songs'),
    onClick: press(
      'openLoginButton',
      'track:like',
      () => void dispatch(changeLike(track, isLiked ? 'unlike' : 'like')),
    ),
  };
  const { id: trackId, title, artistName, coverImage } = track;
  const report = {
    key: 'report',
    icon: <ReportIcon size={18} />,
    label: t('Report track', { ns: 'trackReport' }),
    onClick: press('openLoginButton', null, () =>
      dispatch(trackReportModalActions.open({ trackId, title, artistName, coverImage })),
    ),
  };
  const { queueId } = track;
  const remove = {
    key: '3',
    icon: <TrashIcon size={18} />,
    label: t('Remove from queue'),
    onClick: press('openLoginButton', null, () => {
      const queueIds = selectedQueueIds.includes(queueId) ? [...selectedQueueIds] : [queueId];
      dispatch(takeOutOfQueue(entry => queueIds.includes(entry.queueId)));
    }),
  };
  const queue = {
    key: '3',
    icon: <AddToQueueIcon size={18} />,
    label: t('Add to queue'),
    onClick: press('openLoginButton', null, () => dispatch(putIntoQueue([track]))),
  };

  const isOutside = isExternalTrack(track);
  // The service saves no likes for tracks of other catalogues.
  const hasLike = !isOutside && (queueAction !== undefined || canLike);
  const entries = joinMenuGroups(
    isOffline ? [] : [toPlaylist, hasLike && like],
    [!isOffline && queueAction !== undefined && report],
    [queueAction === 'remove' && remove],
    [queueAction === 'add' && canQueue && queue],
  );
  // Devices may report a track without its id. The service can't find such a track.
  return isOutside || isServedTrack(track)
    ? entries
    : entries.map(entry => entry && { ...entry, disabled: true });
}

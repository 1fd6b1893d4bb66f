/*
 * Builds the entries for a multi-track selection and hands them to a render function, so it draws
 * no menu itself. The selected ids are first narrowed to the playable ones, which decide whether
 * the like, ban and queue entries exist and which way the like and ban entries toggle. The add and
 * remove entries work on the full selection. Each click passes a guard that gets a login prompt
 * and a permission or null, and then dispatches a thunk from `trackOperations`.
 */
import { useTranslation } from 'react-i18next';
import { useGuardedClick } from '../../../core/auth/guardedClick';
import { selectIsTrackBanned, selectIsTrackLiked } from '../../../core/library/librarySelectors';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import type { RootState } from '../../../core/store/rootState';
import { isInternalTrackId } from '../../../core/tracks/trackRules';
import { isStreamingDeviceZone } from '../../../core/zones/zoneRules';
import { selectCurrentZone } from '../../../core/zones/zonesSelectors';
import {
  AddToQueueIcon,
  BanIcon,
  BannedIcon,
  HeartIcon,
  PlusIcon,
  TrashIcon,
} from '../../../kit/icons/actionIcons';
import type { ShowMenu } from '../../../kit/menus/ActionMenuDropdown';
import { joinMenuGroups } from '../../../kit/menus/joinMenuGroups';
import { usePlaylistEntries } from '../../../playback/queue/usePlaylistEntries';
import type { SelectionMenuProps } from './trackMenuTypes';
import {
  addSelectedToNewPlaylist,
  addSelectedToPlaylist,
  changeMarks,
  queueSelected,
  removeFromPlaylist,
} from './trackOperations';

/** Passes the menu entries for several selected tracks to `children`. */
export function TrackSelectionMenu({
  children: show,
  ...selection
}: SelectionMenuProps & { children: ShowMenu }) {
  const { selectedTrackIds, playlist, canEdit } = selection;
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  // Tracks that are still being licensed can't be played, liked or banned.
  const playableIds = selectedTrackIds.filter(isInternalTrackId);
  const hasPlayable = playableIds.length > 0;
  // Without the `hasPlayable` test, `every` would answer true for an empty list. If a and b are
  // playable and only a is liked, the result is false, so the entry likes both; it turns into
  // "Remove" once both are liked.
  const areAll = (isMarked: typeof selectIsTrackLiked) => (state: RootState) =>
    hasPlayable && playableIds.every(id => isMarked(state, id));
  const areLiked = useAppSelector(areAll(selectIsTrackLiked));
  const areBanned = useAppSelector(areAll(selectIsTrackBanned));
  const canQueue = useAppSelector(state => hasPlayable && !isStreamingDeviceZone(selectCurrentZone(state)));
  const playlistEntries = usePlaylistEntries({
    searchKey: 'add-selected-to-playlist',
    playlistId: playlist?.id,
    addToNew: () => addSelectedToNewPlaylist(selection),
    addTo: playlistId => addSelectedToPlaylist(selection, playlistId),
  });
  const press = useGuardedClick();

  const toPlaylist = {
    key: 'add-selected',
    icon: <PlusIcon size={18} />,
    label: t('Add selected to playlist'),
    children: playlistEntries,
  };
  // An entry that doesn't apply is `false` instead of an object, and `joinMenuGroups` gets it in
  // that form. The selection is copied with only the playable ids, so a track that is still being
  // licensed is left out of the change.
  const like = hasPlayable && {
    key: '4',
    icon: <HeartIcon size={18} active={areLiked} />,
    label: t(areLiked ? 'Remove selected from Liked Songs' : 'Save selected to Liked Songs'),
    onClick: press(
      'openLoginButton',
      'track:like',
      () =>
        void dispatch(
          changeMarks({ ...selection, selectedTrackIds: playableIds }, areLiked ? 'unlike' : 'like'),
        ),
    ),
  };
  const ban = hasPlayable && {
    key: 'banned',
    icon: areBanned ? <BannedIcon size={18} /> : <BanIcon size={18} />,
    label: t(areBanned ? 'Remove selected from banned songs' : 'Save selected to banned songs'),
    onClick: press(
      'openLoginButton',
      'track:ban',
      () =>
        void dispatch(
          changeMarks({ ...selection, selectedTrackIds: playableIds }, areBanned ? 'unban' : 'ban'),
        ),
    ),
  };
  // This passes the full selection, unlike the like and ban entries, because `queueSelected` drops
  // external tracks itself.
  const queue = canQueue && {
    key: '3',
    icon: <AddToQueueIcon size={18} />,
    label: t('Add to queue'),
    onClick: press('openLoginButton', null, () => dispatch(queueSelected(selection))),
  };
  // All hooks have run by now, so this early return doesn't change their order between renders.
  // The test of `playlist` also lets `playlist.id` be read below.
  if (!canEdit || !playlist) return show(joinMenuGroups([toPlaylist, like, ban], [queue]));
  // The ids aren't narrowed here: tracks that can't be played can still be removed.
  const removal = {
    key: '2-multi',
    icon: <TrashIcon size={18} />,
    label: t('Remove selected from this playlist'),
    onClick: press(
      'openLoginTooltip',
      'playlist:edit',
      () => void dispatch(removeFromPlaylist(playlist.id, selectedTrackIds)),
    ),
  };
  return show(joinMenuGroups([toPlaylist], [removal], [like, ban], [queue]));
}

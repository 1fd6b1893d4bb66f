/*
 * Builds the menu entries for one track and passes them to a render function. Permissions, the
 * current zone, the playlist and the kind of track decide which entries there are; one that
 * doesn't apply is `false` in the lists for `joinMenuGroups`. Every click handler is made by
 * `useGuardedClick`, and its action then changes a playlist, a mark or the queue, creates a
 * station or opens the report dialog.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useGuardedClick } from '../../../core/auth/guardedClick';
import { useHasPermission } from '../../../core/auth/permissions';
import { selectIsTrackBanned, selectIsTrackLiked } from '../../../core/library/librarySelectors';
import { trackReportModalActions } from '../../../core/modals/trackReportModalSlice';
import { pathTo, ROUTES } from '../../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { isExternalTrack, isServedTrack } from '../../../core/tracks/trackRules';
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
import { StationIcon } from '../../../kit/icons/mediaIcons';
import { ReportIcon } from '../../../kit/icons/packageIcons';
import type { ShowMenu } from '../../../kit/menus/ActionMenuDropdown';
import { joinMenuGroups } from '../../../kit/menus/joinMenuGroups';
import { addToNewPlaylist, addToPlaylist } from '../../../playback/queue/trackMenuOperations';
import { putIntoQueue } from '../../../playback/queue/changeQueue';
import { usePlaylistEntries } from '../../../playback/queue/usePlaylistEntries';
import type { TrackMenuProps } from './trackMenuTypes';
import { changeMark, createStationFromTrack, removeFromPlaylist } from './trackOperations';

/** Passes the menu entries for a track to `children`. */
export function TrackActionsMenu({
  track,
  playlist,
  canEdit,
  children: show,
}: TrackMenuProps & { children: ShowMenu }) {
  // The first namespace is the default, so only the report entry has to name its own.
  const { t } = useTranslation(['playlist', 'trackReport']);
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const { id: trackId, title, artistName, coverImage } = track;
  const isLiked = useAppSelector(state => selectIsTrackLiked(state, trackId));
  const isBanned = useAppSelector(state => selectIsTrackBanned(state, trackId));
  const canLike = useHasPermission('track:like');
  const canBan = useHasPermission('track:ban');
  const canMakeStation = useHasPermission('station:create');
  // The selector returns a boolean, so other changes to the zone don't render the menu again.
  const canQueue = useAppSelector(state => !isStreamingDeviceZone(selectCurrentZone(state)));
  // These entries form the submenu of "Add to playlist". Both callbacks add this track, either to
  // a new playlist or to the chosen one.
  const playlistEntries = usePlaylistEntries({
    searchKey: 'add-to-playlist',
    playlistId: playlist?.id,
    addToNew: () => addToNewPlaylist(track),
    addTo: playlistId => addToPlaylist(playlistId, track),
  });

  // Each call below passes the name of a login prompt, a permission or `null` if the entry names
  // none, and the action itself.
  const press = useGuardedClick();
  // Without an id there is no station page to open, so the user stays where they are.
  const makeStation = async () => {
    const stationId = await createStationFromTrack(track);
    if (stationId) void navigate(pathTo(ROUTES.STATION, stationId));
  };

  const toPlaylist = {
    key: '1',
    icon: <PlusIcon size={18} />,
    label: t('Add to playlist'),
    children: playlistEntries,
  };
  // Needs both the right to edit and a playlist, because the action reads `playlist.id`. A missing
  // `canEdit` counts as no.
  const removal = canEdit === true &&
    playlist !== undefined && {
      key: '2',
      icon: <TrashIcon size={18} />,
      label: t('Remove from this playlist'),
      onClick: press(
        'openLoginTooltip',
        'playlist:edit',
        () => void dispatch(removeFromPlaylist(playlist.id, [trackId])),
      ),
    };
  // Icon, label and action all follow `isLiked`, so they have to change together: a liked track
  // offers "Remove from Liked Songs" and runs `unlike`.
  const like = canLike && {
    key: '4',
    icon: <HeartIcon size={18} active={isLiked} />,
    label: t(isLiked ? 'Remove from Liked Songs' : 'Save to Liked Songs'),
    onClick: press(
      'openLoginButton',
      'track:like',
      () => void dispatch(changeMark(track, isLiked ? 'unlike' : 'like')),
    ),
  };
  const ban = canBan && {
    key: 'banned',
    icon: isBanned ? <BannedIcon size={18} /> : <BanIcon size={18} />,
    label: t(isBanned ? 'Remove from banned songs' : 'Save to banned songs'),
    onClick: press(
      'openLoginButton',
      'track:ban',
      () => void dispatch(changeMark(track, isBanned ? 'unban' : 'ban')),
    ),
  };
  // The permission is checked twice: here it decides whether the entry is shown, and it is also
  // passed to `press` for the click.
  const station = canMakeStation && {
    key: 'create-station',
    icon: <StationIcon size={18} />,
    label: t('Create station from track'),
    onClick: press('openLoginButton', 'station:create', () => void makeStation()),
  };
  // The queue takes a list, so the single track is wrapped in one.
  const queue = canQueue && {
    key: '3',
    icon: <AddToQueueIcon size={18} />,
    label: t('Add to queue'),
    onClick: press('openLoginButton', null, () => dispatch(putIntoQueue([track]))),
  };
  // The dialog gets the title, artist and cover along with the id, so it can be opened from these
  // values alone.
  const report = {
    key: 'report',
    icon: <ReportIcon size={18} />,
    label: t('Report track', { ns: 'trackReport' }),
    onClick: press('openLoginButton', null, () =>
      dispatch(trackReportModalActions.open({ trackId, title, artistName, coverImage })),
    ),
  };

  // External tracks only get the playlist entries. This return has to stay below all hooks, which
  // must run in the same order for every track.
  if (isExternalTrack(track)) return show(joinMenuGroups([toPlaylist, removal]));
  // Reporting is a group of its own, after the other entries. If the entries get disabled below,
  // each is copied rather than changed, and empty places in the list stay as they are.
  const entries = joinMenuGroups([toPlaylist, like, ban, station, removal, queue], [report]);
  // Streaming devices may report a track without its id, which all entries need.
  return show(isServedTrack(track) ? entries : entries.map(entry => entry && { ...entry, disabled: true }));
}

/** `TrackActionsMenu` for cards, players and the details panel, which pass the track as `item`. */
export const TrackItemMenu = ({ item, children }: { item: TrackMenuProps['track']; children: ShowMenu }) => (
  <TrackActionsMenu track={item}>{children}</TrackActionsMenu>
);

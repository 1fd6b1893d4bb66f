/*
 * Draws the buttons that act on an open playlist as a whole: playing, settings, download and more.
 * The playlist comes in as a prop, but its tracks are read from the `playlist` slice of the store,
 * so that slice must hold the tracks of the same playlist. Tracks, playlist type and user together
 * decide which buttons appear. The toggles keep no copy of a setting: they show the value in the
 * prop and send its opposite. A download first settles which playlist to keep, then finds the
 * tracks for that id.
 */
import { memo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { requirePermission } from '../../core/auth/permissions';
import { hasUnrestrictedAccess } from '../../core/config';
import { selectIsSharedWithMe } from '../../core/library/librarySelectors';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { canOverridePlaylistExplicit, isExplicitTrack } from '../../core/tracks/trackRules';
import { IconButton } from '../../kit/buttons/IconButton';
import { ShuffleIcon } from '../../kit/icons/playerIcons';
import { LockIcon, UnlockIcon } from '../../kit/icons/signIcons';
import { SharePlaylistModal } from '../../kit/menus/itemMenus';
import { visibilityTexts } from '../../media/visibilityTexts';
import { OfflineDownloadButton } from '../../library/offline/OfflineDownloadButton';
import { PlayButton } from '../../playback/playButton/PlayButton';
import { PlayToButton } from '../../playback/playTo/PlayToButton';
import { PageMoreButton } from '../mediaPage/PageMoreButton';
import { findPlaylistToKeep, findTracksToKeep } from './playlistDownload';
import { changeSetting, withdrawPlaylist } from './playlistSettings';

type OpenPlaylist = Playlist | PremadePlaylist;
type ControlProps = { playlist: OpenPlaylist; premade: boolean };

export const PlaylistPrimaryControls = memo(function PlaylistPrimaryControls({
  playlist,
  premade,
}: ControlProps) {
  // Selects a boolean and not the list, so adding or moving a track doesn't draw the whole row
  // again. Only the change between empty and filled does.
  const hasTracks = useAppSelector(state => state.playlist.tracks.length > 0);
  return (
    <div className="playlist-controls">
      <div className="playlist-play">
        <PlaylistPlayButton playlist={playlist} premade={premade} />
        <PlayToButton
          mediaToPlay={toMedia(playlist, premade)}
          mediaName={playlist.name || playlist.id}
          coverImage={playlist.coverImage}
          size={20}
        />
      </div>
      {hasTracks && playlist.type === 'PLAYLIST' && <PlaylistToggles playlist={playlist} premade={premade} />}
      {(hasTracks || hasUnrestrictedAccess()) && (
        <PlaylistDownloadButton playlist={playlist} premade={premade} />
      )}
      <PageMoreButton item={playlist} />
    </div>
  );
});

/**
 * The type decides along with the flag: an item of type 'PLAYLIST' is played as 'playlist' even if
 * `premade` is true. Only a premade item of another type becomes 'premadePlaylist'.
 */
const toMedia = ({ id, type }: OpenPlaylist, premade: boolean) => ({
  id,
  type: premade && type !== 'PLAYLIST' ? ('premadePlaylist' as const) : ('playlist' as const),
});

/** Renders nothing if the playlist has no track to play. */
export function PlaylistPlayButton({ playlist, premade, size = 30 }: ControlProps & { size?: number }) {
  const { id, tracks: listed, skipExplicit, coverImage, name } = playlist;
  // Compares ids only, so the button counts as current however playback of this playlist was
  // started.
  const isCurrent = useAppSelector(({ player }) => player.mediaToPlay?.id === id);
  // Until the tracks are loaded, the ids in the playlist tell whether there are any.
  const hasNothing = useAppSelector(({ playlist: { tracks } }) =>
    tracks.length > 0 ? skipExplicit && tracks.every(isExplicitTrack) : listed?.length === 0,
  );
  // With `skipExplicit` on, three explicit tracks out of three hide the button, while two out of
  // three keep it. Before the tracks are loaded, an empty id list hides it, but a missing list
  // doesn't, since `undefined === 0` is false.
  if (hasNothing) return null;
  return (
    <PlayButton
      size={size}
      big={size >= 30}
      isCurrent={isCurrent}
      image={coverImage}
      mediaName={name}
      context={{ mediaToPlay: toMedia(playlist, premade) }}
    />
  );
}

/**
 * Mounted only for items of type 'PLAYLIST', which is why the prop type is narrower here. Such an
 * item can still come with `premade` set, so the visibility toggle checks that flag as well.
 */
function PlaylistToggles({ playlist, premade }: { playlist: Playlist; premade: boolean }) {
  const isSharedWithMe = useAppSelector(state => selectIsSharedWithMe(state, playlist));
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  const canOverrideExplicit = useAppSelector(({ auth }) => canOverridePlaylistExplicit(auth.user));
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  return (
    <>
      {isSignedIn && !isSharedWithMe && <PlaylistShuffleToggle playlist={playlist} />}
      {isBrandAdmin && !premade && <PlaylistVisibilityToggle playlist={playlist} />}
      {canOverrideExplicit && !isSharedWithMe && <PlaylistSkipExplicitToggle playlist={playlist} />}
    </>
  );
}

/**
 * A missing `shuffle` counts as off, so the first click sends true.
 */
function PlaylistShuffleToggle({ playlist: { id, shuffle } }: { playlist: Playlist }) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  return (
    <IconButton
      label={t(shuffle ? 'Shuffle enabled' : 'Shuffle disabled')}
      icon={<ShuffleIcon size={24} />}
      active={shuffle}
      onClick={() =>
        requirePermission('playlist:edit', () => void dispatch(changeSetting(id, 'shuffle', !shuffle)))
      }
    />
  );
}

/**
 * A missing `skipExplicit` counts as on: the button starts active and the first click sends false.
 * Without the default, that click would send true and change nothing for the user.
 */
function PlaylistSkipExplicitToggle({ playlist: { id, skipExplicit = true } }: { playlist: Playlist }) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  return (
    <IconButton
      label={t('SKIP_EXPLICIT_TOOLTIP')}
      icon={<span className="playlist-explicit-sign">E</span>}
      active={skipExplicit}
      onClick={() => void dispatch(changeSetting(id, 'skipExplicit', !skipExplicit))}
    />
  );
}

/**
 * The two directions differ: withdrawing a shared playlist happens at once, while sharing first
 * opens the modal. The modal is mounted only while open, so its own state starts anew each time.
 */
function PlaylistVisibilityToggle({ playlist }: { playlist: Playlist }) {
  const { t } = useTranslation('playlist');
  const [isSharing, setIsSharing] = useState(false);
  const isPublished = playlist.visibility === 'shared';
  const Icon = isPublished ? UnlockIcon : LockIcon;
  return (
    <>
      <IconButton
        label={t(visibilityTexts(playlist.visibility).note)}
        icon={<Icon size={22} />}
        active={isPublished}
        onClick={() => (isPublished ? void withdrawPlaylist(playlist.id) : setIsSharing(true))}
      />
      {isSharing && <SharePlaylistModal isOpen playlist={playlist} onClose={() => setIsSharing(false)} />}
    </>
  );
}

function PlaylistDownloadButton({ playlist, premade }: ControlProps) {
  const dispatch = useAppDispatch();
  const tracks = useAppSelector(state => state.playlist.tracks);
  // A ref and not state, because the tracks callback has to see the new id within the same
  // download, without waiting for a render. Until a download has settled on a playlist, it holds
  // the id of the shown one.
  const keptId = useRef(playlist.id);
  return (
    <OfflineDownloadButton
      type="playlist"
      item={playlist}
      getItemForDownload={async () => {
        const kept = await dispatch(findPlaylistToKeep(playlist, premade));
        // The playlist to keep can have another id than the shown one. This must be stored before
        // the tracks callback runs, or the tracks would be looked up for the wrong playlist.
        keptId.current = kept.id;
        return kept;
      }}
      getTracksForDownload={() => findTracksToKeep(keptId.current, tracks)}
    />
  );
}

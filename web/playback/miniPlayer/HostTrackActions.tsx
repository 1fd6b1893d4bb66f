/*
 * Renders a like and a ban button for one track, each only if the player state allows it. A click
 * takes two paths: a command goes over the `window.miniPlayer` bridge, and `mark` writes the
 * expected marks of both kinds to this window's store at once. The two marks displace each other,
 * so `like` and `ban` each work out both values from the ones last rendered.
 */
import { useTranslation } from 'react-i18next';
import { bannedSongsActions } from '../../core/library/bannedSongsSlice';
import { selectIsTrackBanned, selectIsTrackLiked } from '../../core/library/librarySelectors';
import { likedSongsActions } from '../../core/library/likedSongsSlice';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { isServedTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { BanIcon, BannedIcon, HeartIcon } from '../../kit/icons/actionIcons';
import { MiniButton } from './MiniButton';

/**
 * Like and ban buttons for the mini player of the desktop application. The main window saves the changes. Until it
 * reports the result, this window shows the expected one.
 */
export function HostTrackActions({ track }: { track: Track }) {
  const { id } = track;
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  const canLike = useAppSelector(({ player }) => player.canLikeTrack);
  const canBan = useAppSelector(({ player }) => player.canBanTrack);
  const isLiked = useAppSelector(state => selectIsTrackLiked(state, id));
  const isBanned = useAppSelector(state => selectIsTrackBanned(state, id));
  // This return has to come after the hooks, because React needs the same hooks in the same order
  // on each render.
  if (isOffline || !isServedTrack(track)) return null;

  const mark = (marks: { liked: boolean; banned: boolean }) => {
    dispatch(likedSongsActions.setTrackLiked({ trackId: id, liked: marks.liked }));
    dispatch(bannedSongsActions.setTrackBanned({ trackId: id, banned: marks.banned }));
  };
  const like = () => {
    if (isLiked) window.miniPlayer?.unlikeTrack(id);
    else window.miniPlayer?.likeTrack(id);
    // Liking clears a ban, and unliking leaves the ban mark as it is. A banned track (liked false,
    // banned true) becomes liked true, banned false.
    mark({ liked: !isLiked, banned: isBanned && isLiked });
  };
  const ban = () => {
    if (isBanned) window.miniPlayer?.unbanTrack(id);
    else window.miniPlayer?.banTrack(id);
    // The mirror of `like`: banning a liked track gives liked false, banned true, while lifting a
    // ban keeps the like mark.
    mark({ liked: isLiked && isBanned, banned: !isBanned });
  };

  return (
    <>
      {canLike && (
        <MiniButton
          label={t(isLiked ? 'Remove from Liked Songs' : 'Add to Liked Songs')}
          className="mp-like-btn"
          onClick={like}
        >
          <HeartIcon active={isLiked} />
        </MiniButton>
      )}
      {canBan && (
        <MiniButton
          label={t(isBanned ? 'Remove from banned songs' : 'Add to banned songs')}
          className="mp-ban-btn"
          onClick={ban}
        >
          {isBanned ? <BannedIcon /> : <BanIcon />}
        </MiniButton>
      )}
    </>
  );
}

import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { isServedTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { BanToggle } from './BanToggle';
import { LikeToggle } from './LikeToggle';

/** Like and ban buttons of the playing track. Renders nothing if the service can't save its likes and bans. */
export function TrackToggles({ track, size }: { track: Track; size?: number }) {
  const isOffline = useIsOffline();
  const canBan = useAppSelector(({ player }) => player.canBanTrack);
  if (isOffline || !isServedTrack(track)) return null;
  return (
    <>
      <LikeToggle id={track.id} track={track} size={size} />
      {canBan && <BanToggle id={track.id} track={track} size={size} />}
    </>
  );
}

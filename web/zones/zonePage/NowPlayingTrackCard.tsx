/*
 * Draws the cover, title and artist of a zone's track, with remote controls if asked for. The
 * texts come as separate props and don't depend on `track`, which serves the menus alone.
 */
import { useTranslation } from 'react-i18next';
import { useIsOffline } from '../../core/service/network';
import type { Track } from '../../core/tracks/trackTypes';
import type { Zone } from '../../core/zones/zoneTypes';
import { ItemContextMenu, ItemMenuButton } from '../../kit/menus/itemMenus';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { ZoneRemoteControls } from '../../playback/zoneRemote/ZoneRemoteControls';
import { zoneFallbackCover } from '../zoneView/zonePlaying';

type NowPlayingTrackCardProps = {
  zone: Zone;
  /** For the track's menu; `null` if there is none. */
  track: Track | null;
  /**
   * Can be set even if `track` is null; the card then has a title but no menu.
   */
  trackTitle?: string;
  artistName?: string;
  cover: string;
  showRemoteControls: boolean;
};

export function NowPlayingTrackCard({
  zone,
  track,
  trackTitle,
  artistName,
  cover,
  showRemoteControls,
}: NowPlayingTrackCardProps) {
  const { t } = useTranslation('playingBar');
  const isOnline = !useIsOffline();
  // Offline, this is null, which removes the menu button on the cover and the context menu around
  // the card together.
  const item = isOnline ? track : null;
  // The picture's alternative text falls back to a general one for an empty title, too, as `||` is
  // used.
  const card = (
    <div className={`zone-track ${showRemoteControls ? 'has-remote' : ''}`}>
      <div className={`zone-track-cover ${zone.isStreaming ? 'live-cover' : ''}`}>
        <LazyImage src={cover} defaultSrc={zoneFallbackCover(zone)} alt={trackTitle || t('Now playing')} />
        {item && <ItemMenuButton item={item} />}
      </div>
      <div className="zone-track-side">
        {trackTitle && <h3 title={trackTitle}>{trackTitle}</h3>}
        {artistName && <p title={artistName}>{artistName}</p>}
        {showRemoteControls && <ZoneRemoteControls zone={zone} variant="nowPlaying" />}
      </div>
    </div>
  );
  // Without an item the bare card is returned, because the context menu needs one.
  return item ? <ItemContextMenu item={item}>{card}</ItemContextMenu> : card;
}

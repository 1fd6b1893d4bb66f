/*
 * Shows a card with the zone's track next to the library item that the music comes from. The item
 * is looked up in the library by the id in `mediaToPlay`, while title, artist and cover are read
 * from the zone itself, so either can be there without the other. If there is neither, and no item
 * is being loaded, nothing is rendered.
 */
import { useTranslation } from 'react-i18next';
import { useLabelPreferences } from '../../core/labels';
import { selectLibraryItemById, selectLibraryLoading } from '../../core/library/librarySelectors';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import { getZoneDeviceCapabilities } from '../../core/zones/deviceCapabilities';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';
import { capitalize } from '../../kit/screen/text';
import { getItemDescription } from '../../media/mediaItem';
import { MediaItemList } from '../../media/MediaItemList';
import { readZoneTrack, zoneFallbackCover } from '../zoneView/zonePlaying';
import { NowPlayingTrackCard } from './NowPlayingTrackCard';

/** The zone's track, and the media that it comes from. */
export function CurrentlyPlaying({ zone }: { zone: Zone }) {
  const { t } = useTranslation('zones');
  const { tLabel } = useLabelPreferences();
  const { mediaToPlay, playing } = zone;
  const item = useAppSelector(state => selectLibraryItemById(state, mediaToPlay?.id));
  const isLoading = useAppSelector(selectLibraryLoading);
  const isCurrent = useAppSelector(state => selectCurrentZone(state)?.id === zone.id);
  // The playing bar has the controls of the current zone.
  const hasRemote = !isCurrent && Boolean(getZoneDeviceCapabilities(zone)?.remoteControls);
  const shown = readZoneTrack(zone);
  // Remote controls are reason enough for a card, even if no track is known.
  const hasCard = Boolean(shown) || hasRemote;
  // A skeleton stands in for an item that may still arrive. Once loading has ended without finding
  // the id, this is false and the section disappears, unless it has a card.
  const isWaiting = !item && Boolean(mediaToPlay?.id) && isLoading && !hasCard;
  if (!item && !hasCard && !isWaiting) return null;

  // `playing` may describe a past track, so its presence alone doesn't mean that music is on;
  // `isStreaming` decides between the present and the past title.
  const title = !playing
    ? t('Playing next')
    : zone.isStreaming
      ? t('Currently playing')
      : tLabel('Last played on this zone', { ns: 'zones' });
  return (
    <div id={ANCHORS.tourCurrentlyPlaying}>
      <MediaItemList
        title={capitalize(title)}
        items={[item]}
        multipleRows
        hideZoneStatus
        disableHideTitle
        zoneId={zone.id}
        getDescription={getItemDescription}
        displaySkeletons={isWaiting}
        skeletonCount={1}
        leading={
          hasCard && (
            <NowPlayingTrackCard
              zone={zone}
              track={trackFromDevicePlaying(playing)}
              trackTitle={shown?.title}
              artistName={shown?.artist}
              cover={shown?.cover ?? zoneFallbackCover(zone)}
              showRemoteControls={hasRemote}
            />
          )
        }
      />
    </div>
  );
}

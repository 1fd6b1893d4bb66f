/*
 * Renders the buttons of a station: play, play to, download and more. The play button is exported
 * separately, for use without the row. Both ways of playing describe the station through
 * `toMedia`, so they start the same kind of media.
 */
import type { Station } from '../../../core/stations/stationTypes';
import { useAppSelector } from '../../../core/store/hooks';
import { PlayButton } from '../../../playback/playButton/PlayButton';
import { PlayToButton } from '../../../playback/playTo/PlayToButton';
import { PageMoreButton } from '../../mediaPage/PageMoreButton';
import { StationDownloadButton } from '../download/StationDownloadButton';

/**
 * `premade` decides the media type under which the station is played.
 */
type StationButtonProps = { station: Station; premade: boolean };

export const StationButtonRow = ({ station, premade }: StationButtonProps) => (
  <div className="station-buttons">
    <StationPlayButton station={station} premade={premade} />
    <PlayToButton
      mediaToPlay={toMedia(station, premade)}
      mediaName={station.name || station.id}
      coverImage={station.coverImage}
      size={20}
    />
    <StationDownloadButton station={station} premade={premade} />
    <PageMoreButton item={station} />
  </div>
);

/**
 * The `as const` keeps the literal types, which a plain string would lose.
 */
const toMedia = ({ id }: Station, premade: boolean) => ({
  id,
  type: premade ? ('premadeStation' as const) : ('station' as const),
});

/**
 * From a size of 30, the default, the button also takes its big form.
 */
export function StationPlayButton({ station, premade, size = 30 }: StationButtonProps & { size?: number }) {
  // A preview doesn't count as playing the station, even if the player still holds its id.
  const isCurrent = useAppSelector(
    ({ player }) => player.mediaToPlay?.id === station.id && !player.currentTrack?.isPreview,
  );
  return (
    <PlayButton
      size={size}
      big={size >= 30}
      isCurrent={isCurrent}
      image={station.coverImage}
      mediaName={station.name}
      context={{ mediaToPlay: toMedia(station, premade) }}
    />
  );
}

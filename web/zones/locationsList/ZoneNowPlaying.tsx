/*
 * Shows the cover, title and artist of a zone's track, with a tooltip and, for a track with a URL,
 * a button to listen to it in this application. Navigation and preview are separate: the media
 * part opens the route of the zone's media, while the button dispatches a thunk that compares the
 * track with the one in the player. Both stop the click from bubbling, since the surrounding row
 * would otherwise open the zone's page as well.
 */
import { useNavigate } from 'react-router';
import { useLabelPreferences } from '../../core/labels';
import { selectLibraryItemName } from '../../core/library/librarySelectors';
import { mediaToRoute } from '../../core/mediaKinds';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { isInternalTrackId } from '../../core/tracks/trackRules';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import type { Zone } from '../../core/zones/zoneTypes';
import { Tooltip } from '../../kit/hints/Tooltip';
import { PauseIcon, PlayIcon } from '../../kit/icons/playerIcons';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { playTrackPreview } from '../../playback/previews/previewOperations';
import { resumePlaying, setPause } from '../../playback/commands/commandOperations';
import { readZoneTrack, toMediaKind, zoneRowFallbackCover } from '../zoneView/zonePlaying';
import { withColon } from '../../texts/formats';

/** The current or last track of a zone. A click opens the zone's media. */
export function ZoneNowPlaying({ zone }: { zone: Zone }) {
  const navigate = useNavigate();
  const track = readZoneTrack(zone);
  // Zones without a track show nothing here. The hook above must stay before this return, because
  // hooks have to run in the same order on each render.
  if (!track) return null;
  // Without a route, the same content is drawn in a plain element that can't be clicked.
  const route = mediaToRoute(zone.mediaToPlay);
  // The parameter asks only for stopPropagation, the one part of the event that is needed.
  const open = (event: { stopPropagation: () => void }) => {
    event.stopPropagation();
    if (route) void navigate(route);
  };
  // Shared by the button and the plain element below.
  const content = (
    <>
      <LazyImage src={track.cover} defaultSrc={zoneRowFallbackCover(zone)} alt="" />
      <span className="zone-playing-texts">
        <span className="zone-playing-title">{track.title}</span>
        <span>{track.artist}</span>
      </span>
    </>
  );
  return (
    <Tooltip title={<ZonePlayingHint zone={zone} />} placement="bottom">
      <div className="zone-playing">
        {route ? (
          <button type="button" role="link" className="zone-playing-media" onClick={open}>
            {content}
          </button>
        ) : (
          <div className="zone-playing-media">{content}</div>
        )}
        {track.metadata?.url && <PreviewButton zone={zone} trackId={track.metadata.id} />}
      </div>
    </Tooltip>
  );
}

/**
 * A component of its own, so the subscription to the media's name belongs to the hint and not to
 * the row.
 */
function ZonePlayingHint({ zone }: { zone: Zone }) {
  const { t } = useLabelPreferences();
  const { mediaToPlay } = zone;
  const mediaName = useAppSelector(state => selectLibraryItemName(state, mediaToPlay?.id));
  const track = readZoneTrack(zone);
  // Each part is optional. The last line joins the media's kind and name with a colon, or shows
  // the kind alone if the name is unknown.
  return (
    <span className="zone-playing-hint">
      {track?.title && <strong>{track.title}</strong>}
      {track?.artist && <span>{track.artist}</span>}
      {mediaToPlay && (
        <span className="zone-playing-hint-media">
          {[t(toMediaKind(mediaToPlay.type)), mediaName].filter(Boolean).join(`${withColon('')} `)}
        </span>
      )}
    </span>
  );
}

/** Pauses or resumes the track if this application is playing it. Otherwise plays a preview. */
const togglePreview =
  (zone: Zone, trackId: string | undefined): AppThunk =>
  (dispatch, getState) => {
    // Read at the time of the click, so the choice between pause, resume and preview doesn't
    // depend on what was last rendered.
    const { currentTrack, playing } = getState().player;
    if (!trackId) return;
    // The track is already loaded in the player, so it is paused or continued from there instead
    // of being started again as a preview.
    if (currentTrack?.id === trackId) {
      void dispatch(playing ? setPause() : resumePlaying());
      return;
    }
    // The preview needs a full track, which is built from what the device reports. If there is
    // none, or the id isn't an internal one, nothing is played.
    const track = trackFromDevicePlaying(zone.playing);
    if (track && isInternalTrackId(trackId)) void dispatch(playTrackPreview(track));
  };

function PreviewButton({ zone, trackId }: { zone: Zone; trackId: string | undefined }) {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  // The check for undefined matters: with no track id and no current track, the two ids would
  // otherwise be equal. The selector returns a boolean, so the button re-renders only when its own
  // state flips.
  const isPlaying = useAppSelector(
    ({ player }) => trackId !== undefined && player.playing && player.currentTrack?.id === trackId,
  );
  return (
    <button
      type="button"
      className={`zone-playing-preview ${isPlaying ? 'is-playing' : ''}`}
      aria-label={t(isPlaying ? 'Pause preview' : 'Play preview')}
      onClick={event => {
        // Keeps the click from reaching the row, which would leave the page.
        event.stopPropagation();
        dispatch(togglePreview(zone, trackId));
      }}
    >
      {isPlaying ? <PauseIcon size={20} /> : <PlayIcon size={20} />}
    </button>
  );
}

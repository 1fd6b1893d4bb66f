/*
 * Renders a zone as a tile with its cover, status, track, source and default media, and opens the
 * zone's page on a click. The zone is passed down to small components that each derive their own
 * part from it, so there is no state here except the clock of the "Last played" line. As in the
 * row of the list, inner links and buttons pass their click to stopEvent, because a click that
 * reaches the tile navigates. The cover leads to the media instead of the zone.
 */
import { memo, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Link, useNavigate } from 'react-router';
import { useLabelPreferences } from '../../core/labels';
import { selectLibraryItemName } from '../../core/library/librarySelectors';
import { mediaToRoute } from '../../core/mediaKinds';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import type { Zone } from '../../core/zones/zoneTypes';
import { Tooltip } from '../../kit/hints/Tooltip';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { stopEvent } from '../../kit/screen/stopEvent';
import { ZoneRemoteControls } from '../../playback/zoneRemote/ZoneRemoteControls';
import { timeAgo } from '../../texts/timeAgo';
import { ZoneMediaSelector } from '../defaultMedia/ZoneMediaSelector';
import { ZoneActionsMenu } from '../zoneMenu/ZoneActionsMenu';
import { ZoneMenuButton } from '../zoneMenu/ZoneMenuButton';
import { StatusDot } from '../zoneView/StatusDot';
import { useZonePath } from '../zoneView/useZonePath';
import { readZoneTrack, toMediaKind, zoneRowFallbackCover } from '../zoneView/zonePlaying';
import { ZoneSourceChip } from '../zoneView/ZoneSourceChip';
import { getZoneStatus } from '../zoneView/zoneStatus';
import { withColon } from '../../texts/formats';
import './ZoneGridItem.css';

/** A zone within the card of its location. */
export const ZoneGridItem = memo(function ZoneGridItem({ zone }: { zone: Zone }) {
  const { t } = useLabelPreferences();
  const navigate = useNavigate();
  // The click on the tile and the link on the name share this path.
  const path = useZonePath(zone.id);
  // Also serves as the CSS class suffix and as the translation key of the status text.
  const status = getZoneStatus(zone);
  return (
    <ZoneActionsMenu zone={zone} trigger={['contextMenu']}>
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions, jsx-a11y/click-events-have-key-events -- keyboard users have the link inside */}
      <div role="group" aria-label={zone.name} className="zone-tile" onClick={() => void navigate(path)}>
        <ZoneCover zone={zone} />
        <div className="zone-tile-main">
          <div className="zone-tile-line">
            <StatusDot status={status} />
            <span className="zone-tile-name">
              <Link id={ANCHORS.tourZoneNameLink} to={path} title={zone.name} onClick={stopEvent}>
                {zone.name}
              </Link>
              <span className={`zone-tile-status is-${status}`}>{t(status)}</span>
            </span>
            <div role="presentation" className="zone-tile-buttons" onClick={stopEvent}>
              <ZoneRemoteControls zone={zone} variant="card" />
              <ZoneMenuButton zone={zone} label={t('Menu')} size={18} />
            </div>
          </div>
          <TrackLine zone={zone} />
          <div className="zone-tile-line" id={ANCHORS.tourZoneDevice}>
            <ZoneSourceChip zone={zone} />
            <span className="zone-tile-media" id={ANCHORS.tourZoneMediaSelector}>
              <ZoneMediaSelector zone={zone} />
            </span>
          </div>
        </div>
      </div>
    </ZoneActionsMenu>
  );
});

/**
 * The cover of the zone's track. It links to the page of the zone's media, except for pre-made stations and playlists.
 */
function ZoneCover({ zone }: { zone: Zone }) {
  const { t } = useLabelPreferences();
  // A zone may have no media to play, so each use below allows for undefined.
  const { mediaToPlay } = zone;
  const mediaName = useAppSelector(state => selectLibraryItemName(state, mediaToPlay?.id));
  const track = readZoneTrack(zone);
  // A type that starts with "premade" gets no route, and then the cover is drawn without a link.
  const route = mediaToPlay?.type.startsWith('premade') ? null : mediaToRoute(mediaToPlay);
  // The track wins over the media. Title "Blue" and artist "Ann" give "Blue - Ann", a title alone
  // gives "Blue". Without a title the artist is ignored and the name of the media is used.
  const title = track?.title ? [track.title, track.artist].filter(Boolean).join(' - ') : mediaName;
  // Missing parts are dropped before joining, so the colon appears only between a media kind and a
  // title. The hint is both the tooltip and the accessible name of the link, which has no text of
  // its own.
  const hint = [mediaToPlay && t(toMediaKind(mediaToPlay.type)), title]
    .filter(Boolean)
    .join(`${withColon('')} `);
  // Built once, because it is drawn either inside the link or on its own.
  const cover = <LazyImage src={track?.cover} defaultSrc={zoneRowFallbackCover(zone)} alt="" />;
  return (
    <Tooltip title={hint} placement="top">
      <span
        id={ANCHORS.tourZoneNowPlaying}
        className={`zone-tile-cover ${getZoneStatus(zone) === 'streaming' ? 'live-cover' : ''}`}
      >
        {route ? (
          // Not a tab stop, but a shortcut for the mouse: the zone's page links to the media, too.
          <Link to={route} aria-label={hint} tabIndex={-1} onClick={stopEvent}>
            {cover}
          </Link>
        ) : (
          cover
        )}
      </span>
    </Tooltip>
  );
}

/** The zone's track, or when it last played. */
function TrackLine({ zone }: { zone: Zone }) {
  const track = readZoneTrack(zone);
  const started = zone.playing?.started;
  // A streaming zone skips this and shows its track. A stopped zone without a start time also
  // falls through to the track, as there is no time to tell.
  if (!zone.isStreaming && started) return <LastPlayed started={started} />;
  // "Blue" and "Ann" give "Blue · Ann". Without a track the text is empty, but the paragraph is
  // still rendered.
  return <Line text={[track?.title, track?.artist].filter(Boolean).join(' · ')} />;
}

/**
 * The time between two updates of the "Last played" text.
 */
const MINUTE_MS = 60_000;

/** Updates its text every minute. Nothing else re-renders a zone that isn't playing. */
function LastPlayed({ started }: { started: string }) {
  const { t, i18n } = useTranslation('zones');
  // Date.now is passed uncalled, so React calls it once, for the first render. Later values come
  // from the timer.
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    // The new time in the state is what causes the render. The empty dependency list keeps one
    // timer for the life of the component, even if the start time changes.
    const timer = setInterval(() => setNow(Date.now()), MINUTE_MS);
    // Without this, the timer would go on after the tile is removed or the zone starts to play.
    return () => clearInterval(timer);
  }, []);
  // The age is measured from the time in the state, so it can lag behind the clock by about a
  // minute.
  return <Line text={`${withColon(t('Last played'))} ${timeAgo(started, i18n.language, now)}`} />;
}

/**
 * The title repeats the text, so that hovering shows the whole line even where the layout has
 * little room.
 */
const Line = ({ text }: { text: string }) => (
  <p className="zone-tile-track" title={text}>
    {text}
  </p>
);

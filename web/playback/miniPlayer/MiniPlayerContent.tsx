/*
 * Lays out the current track, its controls, the volume and the progress to fit the window that the
 * content is rendered in. `useSizeOf` reports the size on each resize, `MiniPlayerContent` turns
 * it into the flags `isTiny`, `isMedium` and `isWide`, and these decide both the class names and
 * which parts are rendered. The parts read playback from the Redux store. In the desktop window,
 * the like, ban and close buttons go through the `window.miniPlayer` bridge.
 */
import { useCallback, useEffect, useSyncExternalStore } from 'react';
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { formatDuration } from '../../core/playback/formatDuration';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';
import { PlaybackControls } from '../controls/PlaybackControls';
import { TrackToggles } from '../likeBan/TrackToggles';
import { useCoverTint } from '../phone/useCoverTint';
import { setTime } from '../state/playerChanges';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { OfflineNote } from '../track/OfflineNote';
import { HostTrackActions } from './HostTrackActions';
import MINI_PLAYER_STYLES from './MiniPlayerContent.css?inline';
import { MiniRange } from './MiniRange';
import { MiniVolume } from './MiniVolume';

/**
 * Limits in CSS pixels for the inner size of the window. A window 400 high gets the full layout,
 * one 300 high the medium one and one 200 high the tiny one. From a width of 420, the tiny layout
 * also has room for the progress bar.
 */
const TINY_BELOW = 230;
const MEDIUM_BELOW = 360;
const WIDE_FROM = 420;

type MiniPlayerContentProps = {
  /** The picture-in-picture window, if the content is rendered there. */
  pipWindow?: Window;
  /** A window of the desktop application: it has no title bar of the system, and plays no sound itself. */
  isDesktopWindow?: boolean;
};

/** The content of the mini player. The smaller the window, the less it shows. */
export function MiniPlayerContent({ pipWindow = window, isDesktopWindow = false }: MiniPlayerContentProps) {
  const { t } = useTranslation('playingBar');
  // `looksSame` is the equality check: a new track object that it accepts as equal doesn't render
  // the content again.
  const track = useAppSelector(selectCurrentTrack, looksSame);
  const isDeviceZone = useAppSelector(isRemotePlaybackActive);
  const { width, height } = useSizeOf(pipWindow);
  const tint = useCoverTint(track?.coverImage);
  // The content may be in another document than the one the script belongs to, so the tint goes on
  // the body of `pipWindow` and not of the global `document`.
  useEffect(() => pipWindow.document.body.style.setProperty('--cover-tint', tint), [pipWindow, tint]);

  // A height of 0 sets neither flag, so the full layout is used until a real height is reported.
  const isTiny = height > 0 && height < TINY_BELOW;
  const isMedium = !isTiny && height > 0 && height < MEDIUM_BELOW;
  // Wide is a variant of tiny and not a further height range: 450 × 200 sets both flags. It adds
  // only the progress bar, which is left out during remote playback, so it doesn't apply then.
  const isWide = isTiny && !isDeviceZone && width >= WIDE_FROM;
  const classes = [
    'mp-root',
    isTiny && 'mp-root--tiny',
    isWide && 'mp-root--tiny-wide',
    isMedium && 'mp-root--medium',
    isDesktopWindow && 'mp-root--desktop',
  ];

  const info = track && <TrackInfo track={track} />;
  const controls = (
    <div className="mp-controls-row">
      <PlaybackControls />
      <MiniVolume />
    </div>
  );
  const actions = track && (
    <div className="mp-track-actions">
      {isDesktopWindow ? <HostTrackActions track={track} /> : <TrackToggles track={track} size={20} />}
    </div>
  );
  return (
    <main className={classes.filter(Boolean).join(' ')}>
      <style>{MINI_PLAYER_STYLES}</style>
      {isDesktopWindow && <TitleBar />}
      {!track && <p className="mp-empty">{t('No song playing')}</p>}
      {track && isTiny && (
        <>
          <Cover track={track} className="mp-cover-mini" />
          {info}
          {isWide && (
            <div className="mp-tiny-progress">
              <Progress />
            </div>
          )}
          <div className="mp-compact-controls">
            <PlaybackControls />
          </div>
        </>
      )}
      {track && !isTiny && (
        <>
          {!isMedium && (
            <div className="mp-cover-wrap">
              <Cover track={track} />
            </div>
          )}
          <div className="mp-info-row">
            {isMedium && <Cover track={track} className="mp-cover-mini" />}
            {info}
            {actions}
          </div>
          {controls}
          {!isDeviceZone && <Progress />}
        </>
      )}
    </main>
  );
}

/**
 * Treats the size of `target` as an external store. Width and height are separate snapshots,
 * because numbers compare by value; a new object from each call would look like a change every
 * time and render without end.
 */
function useSizeOf(target: Window) {
  // Has to keep its identity between renders, or React would unsubscribe and subscribe again after
  // each one.
  const watch = useCallback(
    (report: () => void) => {
      target.addEventListener('resize', report);
      return () => target.removeEventListener('resize', report);
    },
    [target],
  );
  const width = useSyncExternalStore(watch, () => target.innerWidth);
  const height = useSyncExternalStore(watch, () => target.innerHeight);
  return { width, height };
}

function TitleBar() {
  const { t } = useTranslation('playingBar');
  return (
    <header className="mp-titlebar">
      <button
        type="button"
        className="mp-titlebar-close"
        title={t('Close')}
        aria-label={t('Close')}
        onClick={() => window.miniPlayer?.close()}
      >
        <CloseIcon size={10} />
      </button>
      <span className="mp-titlebar-drag">
        {Array.from({ length: 8 }, (_, dot) => (
          <i key={dot} />
        ))}
      </span>
    </header>
  );
}

const Cover = ({ track, className = '' }: { track: QueuedTrack; className?: string }) => (
  <LazyImage
    wrapperClassName={`mp-cover-frame ${className}`}
    className="mp-cover"
    src={track.coverImage}
    defaultSrc={DEFAULT_COVER_IMAGE}
    alt={track.title}
  />
);

const TrackInfo = ({ track: { title, artistName } }: { track: QueuedTrack }) => (
  <div className="mp-info">
    <div className="mp-title" title={title}>
      {title}
    </div>
    <div className="mp-artist" title={artistName}>
      {artistName} <OfflineNote />
    </div>
  </div>
);

/**
 * Reads the time in a component of its own, so that the frequent changes of `currentTime` render
 * this row and not the whole player.
 */
function Progress() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const duration = useAppSelector(({ player }) => player.duration);
  // Capped, so that the time and the slider don't run past the end: 181.4 with a duration of 180
  // gives 180.
  const position = useAppSelector(({ player }) => Math.min(player.currentTime, player.duration));
  return (
    <div className="mp-row">
      <span className="mp-time">{formatDuration(position)}</span>
      <MiniRange
        label={t('Playback progress')}
        max={duration}
        step={1}
        value={position}
        valueText={formatDuration(position)}
        onChange={value => dispatch(setTime({ time: Math.floor(value), shouldSeek: true }))}
      />
      <span className="mp-time">{formatDuration(duration)}</span>
    </div>
  );
}

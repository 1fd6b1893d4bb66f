/*
 * Renders the full-screen view of the current track: cover, title, progress and controls, on a
 * background coloured from the cover. The track in the store determines the cover, the cover
 * determines the palette, and the palette reaches the stylesheet as CSS variables on the outermost
 * element. Elements keyed by the track id are mounted anew when the track changes. Leaving goes
 * through `onExit`, called by the exit button or when the route changes, so the component never
 * touches the browser's full-screen state itself.
 */
import { useEffect, useState, type CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { IconButton } from '../../kit/buttons/IconButton';
import { ExitFullscreenIcon } from '../../kit/icons/playerIcons';
import { addCacheBusterParam, getImagePalette } from '../../kit/pictures/imageColours';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';
import { CrossfadeButton } from '../controls/CrossfadeButton';
import { PlaybackControls } from '../controls/PlaybackControls';
import { TrackProgress } from '../controls/PlaybackProgressBar';
import { VolumeStrip } from '../controls/VolumeStrip';
import { TrackToggles } from '../likeBan/TrackToggles';
import { OfflineNote } from '../track/OfflineNote';
import {
  buildFullScreenPalette,
  DEFAULT_FULLSCREEN_PALETTE,
  type FullScreenPalette,
} from './fullScreenPalette';
import './FullScreenPlayer.css';

export type FullScreenPlayerProps = { onExit: () => void };

/** For a screen that is seen from a distance: the cover on a background of its colours, with the controls below. */
export function FullScreenPlayer({ onExit }: FullScreenPlayerProps) {
  const track = useAppSelector(selectCurrentTrack, looksSame);
  // `||` rather than `??`, so that an empty cover address also falls back to the default image.
  const cover = track?.coverImage || DEFAULT_COVER_IMAGE;
  const palette = useCoverPalette(track?.id, cover);
  useExitWithPage(onExit);
  return (
    <div className="Full-screen-page" style={toVariables(palette)}>
      <div key={track?.id ?? 'none'} className="fullscreen-bg" aria-hidden />
      <div className="fullscreen-main">
        {track && <FullScreenCover key={track.id} src={cover} title={track.title} />}
      </div>
      <div className="fullscreen-playback">
        {track && <FullScreenStationSongDetails track={track} />}
        <TrackProgress />
        <div className="fullscreen-controls">
          <div className="fullscreen-controls-left">{track && <TrackToggles track={track} size={20} />}</div>
          <PlaybackControls />
          <div className="fullscreen-controls-right">
            <CrossfadeButton />
            <VolumeStrip />
            <ExitFullScreenButton onExit={onExit} />
          </div>
        </div>
      </div>
    </div>
  );
}

const FullScreenCover = ({ src, title }: { src: string; title: string }) => (
  <LazyImage
    wrapperClassName="fullscreen-cover"
    src={src}
    defaultSrc={DEFAULT_COVER_IMAGE}
    alt={title}
    loading="eager"
  />
);

const FullScreenStationSongDetails = ({ track: { title, artistName } }: { track: Track }) => (
  <div>
    <h1 className="fullscreen-title" title={title}>
      {title}
    </h1>
    <p className="fullscreen-artist" title={artistName}>
      {artistName} <OfflineNote />
    </p>
  </div>
);

function ExitFullScreenButton({ onExit }: FullScreenPlayerProps) {
  const { t } = useTranslation('playingBar');
  return (
    <IconButton label={t('Exit full screen')} icon={<ExitFullscreenIcon size={19} />} onClick={onExit} />
  );
}

/** The colours of the cover. Until they are known, those of the previous cover stay. */
function useCoverPalette(trackId: string | undefined, cover: string): FullScreenPalette {
  // The default palette is seen until the colours of the first cover have arrived.
  const [palette, setPalette] = useState(DEFAULT_FULLSCREEN_PALETTE);
  useEffect(() => {
    if (!trackId) return;
    // Each run of the effect has its own flag. The cleanup clears it when the track or cover
    // changes or the player closes, so a slow answer for an earlier cover can't overwrite the
    // colours of the current one.
    let isWanted = true;
    getImagePalette(addCacheBusterParam(cover, trackId)).then(
      colors => isWanted && setPalette(buildFullScreenPalette(colors)),
      () => isWanted && setPalette(DEFAULT_FULLSCREEN_PALETTE),
    );
    return () => {
      isWanted = false;
    };
  }, [trackId, cover]);
  // The state may still hold the colours of the last track, so they are bypassed while nothing is
  // playing.
  return trackId ? palette : DEFAULT_FULLSCREEN_PALETTE;
}

/**
 * Variables are counted from 1: `stops[0]` becomes `--fs-c1`, and the eight stops of a palette end
 * at `--fs-c8`.
 */
const toVariables = ({ stops, accent }: FullScreenPalette): CSSProperties =>
  Object.fromEntries([
    ['--fs-accent', accent],
    ...stops.map((color, at) => [`--fs-c${at + 1}`, color] as const),
  ]);

/** Leaves full screen when another page opens, which would be hidden behind the player. */
function useExitWithPage(exit: () => void) {
  const { pathname } = useLocation();
  // Without a setter this keeps the path of the first render, the page on which the player was
  // opened.
  const [openedAt] = useState(pathname);
  // There is no dependency list, so the paths are compared after every render. `exit` may
  // therefore be called more than once before the player is unmounted, and has to tolerate that.
  useEffect(() => {
    if (pathname !== openedAt) exit();
  });
}

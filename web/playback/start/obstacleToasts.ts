import i18next from 'i18next';
import type { RootState } from '../../core/store/rootState';
import { showInfoToast, showWarningToast } from '../../core/toasts';
import { findObstacle, type Obstacle } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { describeNextStart } from '../schedule/nextStart';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import type { PlayRequest } from '../state/playerTypes';
import { selectListening } from './playlistContext';

const REASONS: Record<Obstacle, string> = {
  right: "Your account doesn't play explicit tracks.",
  playlist: 'This playlist skips explicit tracks.',
  ban: 'This track is banned. Lift the ban to play it.',
};

/**
 * Returns why a chosen track doesn't play, or null. A banned track plays in this page if the user chooses it, but not
 * on devices.
 */
export function findPlayObstacle(state: RootState, track: Track, context: MediaContext | null | undefined) {
  const obstacle = findObstacle(track, selectListening(state, context));
  return obstacle === 'ban' && !isRemotePlaybackActive(state) ? null : obstacle;
}

/** Tells the user why a track doesn't play. */
export const showObstacle = (obstacle: Obstacle) =>
  showWarningToast(i18next.t(REASONS[obstacle], { ns: 'playlist' }));

/** Tells the user when the next slot of a schedule starts, or that there is nothing to play. */
export function showWhyNothingPlays(state: RootState, context: MediaContext | null) {
  const nextStart = context?.type === 'schedule' ? describeNextStart(state, context.id) : undefined;
  if (nextStart) showInfoToast(nextStart);
  else showWarningToast(i18next.t('No songs available', { ns: 'station' }));
}

/** Devices play stations, playlists and schedules, but no single tracks. */
export const isSongRefused = (state: RootState, { mediaToPlay, songs }: PlayRequest) =>
  songs !== undefined && !mediaToPlay && isRemotePlaybackActive(state);

/** A text of the namespace "playingBar". */
export const SONG_REFUSAL =
  "To change what's playing, select a playlist, station, or schedule. That refreshes the content on the device.";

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
 * Why whoever asks for a track doesn't get it. In this page a banned one plays for them all the same; devices get
 * their music without any.
 */
export function findPlayObstacle(state: RootState, track: Track, context: MediaContext | null | undefined) {
  const obstacle = findObstacle(track, selectListening(state, context));
  return obstacle === 'ban' && !isRemotePlaybackActive(state) ? null : obstacle;
}

/** Why nothing follows a press on a track. */
export const showObstacle = (obstacle: Obstacle) =>
  showWarningToast(i18next.t(REASONS[obstacle], { ns: 'playlist' }));

/** A schedule outside its slots begins by itself; a playlist that skips all of its tracks never does. */
export function showWhyNothingPlays(state: RootState, context: MediaContext | null) {
  const nextStart = context?.type === 'schedule' ? describeNextStart(state, context.id) : undefined;
  if (nextStart) showInfoToast(nextStart);
  else showWarningToast(i18next.t('No songs available', { ns: 'station' }));
}

/** A device takes stations, playlists and schedules, no songs by themselves. */
export const isSongRefused = (state: RootState, { mediaToPlay, songs }: PlayRequest) =>
  songs !== undefined && !mediaToPlay && isRemotePlaybackActive(state);

/** Among the texts of the playing bar. */
export const SONG_REFUSAL =
  "To change what's playing, select a playlist, station, or schedule. That refreshes the content on the device.";

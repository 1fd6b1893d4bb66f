import type { RootState } from '../../core/store/rootState';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import type { PlayRequest } from '../state/playerTypes';

/** A device takes stations, playlists and schedules, no songs by themselves. */
export const isSongRefused = (state: RootState, { mediaToPlay, songs }: PlayRequest) =>
  songs !== undefined && !mediaToPlay && isRemotePlaybackActive(state);

/** Among the texts of the playing bar. */
export const SONG_REFUSAL =
  "To change what's playing, select a playlist, station, or schedule. That refreshes the content on the device.";

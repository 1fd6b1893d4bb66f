import * as commands from '../device/commandOperations';
import * as changes from './playerChanges';
import { reloadCurrentTrack } from '../previews/previewReload';
import {
  applyPlaylistShuffle,
  fetchNewTracksForQueue,
  getRecentlyPlayedTracks,
  nextTrack,
  playFromQueue,
  previousTrack,
} from '../queue/queueOperations';
import { increaseTime } from '../reports/reportOperations';
import { startPlayingContext } from '../start/startOperations';
import { initializePlayerFromZone } from '../start/zoneTakeover';

/** All that screens ask of the player. */
export const playerActions = {
  ...changes,
  ...commands,
  nextTrack,
  previousTrack,
  playFromQueue,
  fetchNewTracksForQueue,
  applyPlaylistShuffle,
  getRecentlyPlayedTracks,
  startPlayingContext,
  initializePlayerFromZone,
  increaseTime,
  reloadCurrentTrack,
};

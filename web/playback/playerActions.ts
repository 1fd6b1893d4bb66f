import * as commands from './commandOperations';
import * as changes from './playerChanges';
import { reloadCurrentTrack } from './previewReload';
import {
  applyPlaylistShuffle,
  fetchNewTracksForQueue,
  getRecentlyPlayedTracks,
  nextTrack,
  playFromQueue,
  previousTrack,
} from './queueOperations';
import { increaseTime } from './reportOperations';
import { startPlayingContext } from './startOperations';
import { initializePlayerFromZone } from './zoneTakeover';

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

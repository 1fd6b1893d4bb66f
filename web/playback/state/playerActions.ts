import * as commands from '../commands/commandOperations';
import * as changes from './playerChanges';
import { reloadCurrentTrack } from '../previews/previewReload';
import {
  getRecentlyPlayedTracks,
  moveOnFrom,
  nextTrack,
  playFromQueue,
  previousTrack,
} from '../queue/queueOperations';
import { fetchNewTracksForQueue } from '../queue/refillQueue';
import { reportPlay } from '../reports/reportOperations';
import { startPlayingContext } from '../start/startOperations';
import { initializePlayerFromZone } from '../start/zoneTakeover';

/** Actions and operations of the player, for tests. Components import each of them from its own file. */
export const playerActions = {
  ...changes,
  ...commands,
  nextTrack,
  moveOnFrom,
  previousTrack,
  playFromQueue,
  fetchNewTracksForQueue,
  getRecentlyPlayedTracks,
  startPlayingContext,
  initializePlayerFromZone,
  /** Reports the play of the current track, once enough of it was heard. */
  increaseTime: reportPlay,
  reloadCurrentTrack,
};

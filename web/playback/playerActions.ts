import * as commands from './commandOperations';
import * as changes from './playerChanges';
import { reloadCurrentTrack } from './previewReload';
import * as queue from './queueOperations';
import { increaseTime } from './reportOperations';
import { initializePlayerFromZone, startPlayingContext } from './startOperations';

const { toQueued: _toQueued, ...plainChanges } = changes;

/** All that screens ask of the player. */
export const playerActions = {
  ...plainChanges,
  ...commands,
  ...queue,
  startPlayingContext,
  initializePlayerFromZone,
  increaseTime,
  reloadCurrentTrack,
};

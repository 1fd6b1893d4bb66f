import {
  isAction,
  isAnyOf,
  isAsyncThunkAction,
  SHOULD_AUTOBATCH,
  type Middleware,
  type UnknownAction,
} from '@reduxjs/toolkit';
import { isDesktopApp } from '../../core/config';
import { isMiniPlayerWindow } from '../../core/pages/routes';
import { registerPlayer } from '../../core/store/playerPort';
import type { RootState } from '../../core/store/rootState';
import type { AppDispatch } from '../../core/store/storeTypes';
import { registerEngine } from '../sound/audioEngine';
import { pageClock } from '../../core/clock';
import {
  moveRequested,
  movedBack,
  movedOn,
  setCrossfadeDuration,
  setCurrentTrack,
  setInstantPlayback,
} from './playerChanges';
import { moveBack, moveOn, playEntry } from '../queue/queueOperations';
import { createSoundFollower } from '../sound/soundFollower';
import { startContext } from '../start/startOperations';
import { initializePlayerFromZone } from '../start/zoneTakeover';

const SILENT_SAMPLE =
  'data:audio/wav;base64,UklGRiYAAABXQVZFZm10IBAAAAABAAEARKwAAIhYAQACABAAZGF0YQIAAAAAAA==';

function findElements(): [HTMLAudioElement, HTMLAudioElement] {
  const onPage = document.getElementById('audio');
  const second = new Audio();
  second.preload = 'auto';
  return [onPage instanceof HTMLAudioElement ? onPage : new Audio(), second];
}

const isChangeOfTrack = isAnyOf(
  moveRequested,
  movedBack,
  movedOn,
  setInstantPlayback,
  isAsyncThunkAction(startContext, moveOn, moveBack, playEntry),
);

/** Components re-render with the next frame: rendering at once would delay the sound. */
const renderLater = (action: UnknownAction) => ({
  ...action,
  meta: { ...(typeof action.meta === 'object' && action.meta), [SHOULD_AUTOBATCH]: true },
});

/** Plays the sound of the page. The window of the mini player has none. */
export const playerMiddleware: Middleware<object, RootState, AppDispatch> = store => {
  if (isMiniPlayerWindow()) return next => next;
  const { engine, follow } = createSoundFollower(store, findElements(), pageClock());
  registerEngine(engine);
  registerPlayer({
    initializePlayerFromZone: zone => void store.dispatch(initializePlayerFromZone(zone)),
    clearTrack: () => store.dispatch(setCurrentTrack(null)),
    setCrossfadeDuration: seconds => store.dispatch(setCrossfadeDuration(seconds)),
  });
  // A hidden window can only start sound if it has played some before: otherwise "Play" in the tray menu has no effect.
  if (isDesktopApp()) new Audio(SILENT_SAMPLE).play().catch(() => {});

  return next => action => {
    const result = next(isChangeOfTrack(action) ? renderLater(action) : action);
    if (isAction(action)) follow(action);
    return result;
  };
};

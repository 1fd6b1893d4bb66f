import { isAction, type Middleware } from '@reduxjs/toolkit';

type PlayerAction = { type: string; payload?: { volume?: number; time?: number; shouldSeek?: boolean } };

/** The mini player plays no sound itself: it sends volume changes and seeks to the main window. */
export const miniPlayerForwarding: Middleware = () => next => action => {
  const { miniPlayer } = window;
  if (miniPlayer && isAction(action)) {
    const { type, payload }: PlayerAction = action;
    if (type === 'player/applyVolume' && payload?.volume !== undefined) miniPlayer.setVolume(payload.volume);
    if (type === 'player/setTime' && payload?.shouldSeek && payload.time !== undefined)
      miniPlayer.seek(payload.time);
  }
  return next(action);
};

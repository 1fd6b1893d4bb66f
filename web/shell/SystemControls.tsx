import { useMediaSessionHandlers } from '../playback/system/useMediaSessionHandlers';
import { usePlaybackShortcuts } from '../playback/system/usePlaybackShortcuts';

export function MediaSession() {
  useMediaSessionHandlers();
  return null;
}

export function Shortcuts() {
  usePlaybackShortcuts();
  return null;
}

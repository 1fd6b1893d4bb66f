import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { toggleMute } from '../commands/commandOperations';
import { changeVolume, playOrPause, seekBy, skipToNext, skipToPrevious } from '../commands/systemCommands';

const KEY_SEEK_S = 5;
const KEY_VOLUME_STEP = 0.1;

type Command = () => AppThunk<unknown>;

const MEDIA_KEYS: Partial<Record<string, Command>> = {
  MediaPlayPause: playOrPause,
  MediaTrackNext: skipToNext,
  MediaTrackPrevious: skipToPrevious,
};

const louder: Command = () => changeVolume(KEY_VOLUME_STEP);
const quieter: Command = () => changeVolume(-KEY_VOLUME_STEP);

// `event.code` is the position of a key, which is the same in all keyboard layouts.

/** Ignored while a button, slider or tab has the focus, which uses these keys itself. */
const PRESSING_KEYS: Partial<Record<string, Command>> = {
  Space: playOrPause,
  ArrowRight: () => seekBy(KEY_SEEK_S),
  ArrowLeft: () => seekBy(-KEY_SEEK_S),
};

/** These keys also work while a button has the focus. */
const SIGNS: Partial<Record<string, Command>> = {
  KeyM: toggleMute,
  Equal: louder,
  NumpadAdd: louder,
  Minus: quieter,
  NumpadSubtract: quieter,
};

/** While these keys are held down, they act only once. */
const SWITCHES: readonly string[] = ['MediaPlayPause', 'Space', 'KeyM'];

const EDITABLE = 'input, textarea, select';
const INTERACTIVE = `${EDITABLE}, button, a, [contenteditable="true"], ${[
  'button',
  'textbox',
  'menuitem',
  'option',
  'slider',
  'tab',
  'separator',
]
  .map(role => `[role="${role}"]`)
  .join()}`;

const isEditable = (target: EventTarget | null) =>
  target instanceof HTMLElement && (target.isContentEditable || target.matches(EDITABLE));

const isInteractive = (target: EventTarget | null) =>
  isEditable(target) || (target instanceof Element && target.closest(INTERACTIVE) !== null);

function findCommand(event: KeyboardEvent): Command | undefined {
  const { code, ctrlKey, metaKey, altKey } = event;
  // Not `event.target`: for the assistant's text field, which is in a shadow root, that is the widget around it.
  const [target = null] = event.composedPath();
  if (MEDIA_KEYS[code]) return isEditable(target) ? undefined : MEDIA_KEYS[code];
  // With these keys held, the browser zooms or goes back, and the desktop application has menu shortcuts.
  if (ctrlKey || metaKey || altKey) return undefined;
  if (isEditable(target)) return undefined;
  return SIGNS[code] ?? (isInteractive(target) ? undefined : PRESSING_KEYS[code]);
}

const pressKey =
  (event: KeyboardEvent): AppThunk =>
  (dispatch, getState) => {
    const command = getState().player.currentTrack && findCommand(event);
    if (!command) return;
    event.preventDefault();
    if (!(event.repeat && SWITCHES.includes(event.code))) dispatch(command());
  };

/** Keyboard shortcuts of the player, on the whole page. */
export function usePlaybackShortcuts(): void {
  const dispatch = useAppDispatch();
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  useEffect(() => {
    if (!isSignedIn) return;
    const press = (event: KeyboardEvent) => dispatch(pressKey(event));
    document.addEventListener('keydown', press);
    return () => document.removeEventListener('keydown', press);
  }, [dispatch, isSignedIn]);
}

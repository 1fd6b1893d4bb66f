import type { ArgsProps, MessageInstance } from 'antd/es/message/interface';
import i18next from 'i18next';
import { createElement, type ReactNode } from 'react';
import { isAbortingWork } from './service/session';

/** How long a message stands. */
export const DISPLAY_SECONDS = 4;

let holder: Pick<MessageInstance, 'open' | 'destroy'> | null = null;
/** Messages from before there was one. */
const waiting: ArgsProps[] = [];

export function setToastHolder(next: typeof holder): void {
  holder = next;
  if (next) for (const toast of waiting.splice(0)) void next.open(toast);
}

let shownSoFar = 0;

function show(toast: ArgsProps): void {
  if (isAbortingWork()) return;
  // What is said again takes the place of what still stands there.
  const { content, key = typeof content === 'string' ? content : undefined } = toast;
  // A message that is said again would end when the first one was to end, maybe at once: its time only begins
  // anew when its duration is another one.
  shownSoFar += 1;
  const said = { duration: DISPLAY_SECONDS + shownSoFar / 1e6, ...toast, key };
  if (holder) void holder.open(said);
  else waiting.push(said);
}

/** Of toasts with the same key only the latest stays. */
export const showSuccessToast = (content: ReactNode, key?: string) => show({ type: 'success', content, key });
export const showErrorToast = (content: ReactNode, key?: string) => show({ type: 'error', content, key });
export const showInfoToast = (content: ReactNode) => show({ type: 'info', content });
export const showWarningToast = (content: ReactNode) => show({ type: 'warning', content });

/** Stands until it is closed: nobody reads names in four seconds. */
export function showLastingToast(type: 'error' | 'warning', text: string): void {
  const close = createElement('button', {
    type: 'button',
    className: 'toast-close',
    'aria-label': i18next.t('Close', { ns: 'home' }),
    onClick: () => holder?.destroy(text),
  });
  show({
    type,
    content: createElement('span', { className: 'toast-lasting' }, text, close),
    key: text,
    duration: 0,
  });
}

/** For failures that nobody has better words for. */
export const showGeneralError = () =>
  showErrorToast(i18next.t('Something went wrong, please try again later.', { ns: 'errors' }));

// A key of its own makes each of these a new toast instead of replacing the one before.
export const showDeviceCommandError = () =>
  show({
    type: 'error',
    content: i18next.t('streamingDeviceCommandFailed', { ns: 'errors' }),
    key: `streaming-device-command-error-${Date.now()}`,
    className: 'streaming-device-command-message',
  });

export const showDeviceCommandSuccess = (count = 1) =>
  show({
    type: 'success',
    content: i18next.t('streamingDeviceSuccessMessage', { ns: 'errors', count }),
    key: `streaming-device-command-success-${Date.now()}`,
    className: 'streaming-device-command-message',
  });

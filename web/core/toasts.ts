import type { ArgsProps, MessageInstance } from 'antd/es/message/interface';
import i18next from 'i18next';
import { createElement, type ReactNode } from 'react';
import { isAbortingWork } from './service/session';

/** How long a toast is shown. */
export const DISPLAY_SECONDS = 4;

let holder: Pick<MessageInstance, 'open' | 'destroy'> | null = null;
/** Toasts from before `setToastHolder` was called. */
const waiting: ArgsProps[] = [];

export function setToastHolder(next: typeof holder): void {
  holder = next;
  if (next) for (const toast of waiting.splice(0)) void next.open(toast);
}

let shownSoFar = 0;

function show(toast: ArgsProps): void {
  if (isAbortingWork()) return;
  // A toast with the same text replaces the one that is still shown.
  const { content, key = typeof content === 'string' ? content : undefined } = toast;
  // Ant Design only restarts the timer of a replaced toast if its duration has changed. Otherwise the new one might
  // disappear at once.
  shownSoFar += 1;
  const said = { duration: DISPLAY_SECONDS + shownSoFar / 1e6, ...toast, key };
  if (holder) void holder.open(said);
  else waiting.push(said);
}

/** A toast replaces an older one with the same key. */
export const showSuccessToast = (content: ReactNode, key?: string) => show({ type: 'success', content, key });
export const showErrorToast = (content: ReactNode, key?: string) => show({ type: 'error', content, key });
export const showInfoToast = (content: ReactNode) => show({ type: 'info', content });
export const showWarningToast = (content: ReactNode) => show({ type: 'warning', content });

/** Stays until the user closes it, because four seconds are too short to read a list of names. */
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

/** For errors that have no text of their own. */
export const showGeneralError = () =>
  showErrorToast(i18next.t('Something went wrong, please try again later.', { ns: 'errors' }));

// The keys of toasts about device commands are unique, so that no toast replaces another one.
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

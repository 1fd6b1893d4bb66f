import { message } from 'antd';
import type { ArgsProps, MessageInstance } from 'antd/es/message/interface';
import i18next from 'i18next';
import type { ReactNode } from 'react';

/** The kit's message service itself; `toast.useMessage()` gives a component an instance of its own. */
export const toast = message;

const DISPLAY_SECONDS = 4;

let pageToasts: MessageInstance | null = null;

/** The instance that the page's root draws; null once that is gone. */
export function setToastApi(api: MessageInstance | null): void {
  pageToasts = api;
}

/** Toasts stand near the window's lower edge; called again whenever the window changes its size. */
export function positionToasts(): void {
  if (typeof window === 'undefined') return;
  message.config({ top: Math.max(window.innerHeight - 120, 80), duration: DISPLAY_SECONDS });
}

let shownSoFar = 0;

function show(toast: ArgsProps): void {
  if (!pageToasts) positionToasts();
  // What is said again takes the place of what still stands there.
  const { content, key = typeof content === 'string' ? content : undefined } = toast;
  // It would also end with the first one, which may be at once: only another duration begins anew.
  shownSoFar += 1;
  const duration = DISPLAY_SECONDS + shownSoFar / 1e6;
  void (pageToasts ?? message).open({ ...toast, key, duration });
}

/** Of toasts with the same key only the latest stays. */
export const showSuccessToast = (content: ReactNode, key?: string) => show({ type: 'success', content, key });
export const showErrorToast = (content: ReactNode, key?: string) => show({ type: 'error', content, key });
export const showInfoToast = (content: ReactNode) => show({ type: 'info', content });
export const showWarningToast = (content: ReactNode) => show({ type: 'warning', content });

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

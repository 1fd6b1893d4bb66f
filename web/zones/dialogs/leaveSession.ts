import i18next from 'i18next';
import { isAtWork } from '../../core/requests/progress';
import { acquireGlobalLoading } from '../../kit/waiting/loading';
import { loadModule } from '../../texts/loadModule';

const text = (key: string) => i18next.t(key, { ns: 'home' });

/** The other account may take a moment to come: what is pressed until then would still be done in this one. */
async function goWaiting(leave: () => unknown) {
  const endLoading = acquireGlobalLoading();
  try {
    await leave();
  } finally {
    endLoading();
  }
}

async function ask(leave: () => unknown) {
  const { showConfirmModal } = await loadModule(() => import('../../kit/dialogs/showConfirmModal'));
  showConfirmModal({
    title: text('Leave before everything is saved?'),
    content: text('Changes are still being saved. If you leave now, the rest of them will be missing.'),
    okText: text('Leave anyway'),
    cancelText: text('Stay'),
    okButton: { danger: true, type: 'default' },
    onOk: async () => void goWaiting(leave),
  });
}

/**
 * For presses that sign out or go on as somebody else: long work ends with its session. Whoever has begun some is
 * asked first, as the browser does before the page is closed.
 */
export function leaveSession(leave: () => unknown): void {
  if (isAtWork()) ask(leave).catch(() => goWaiting(leave));
  else void goWaiting(leave);
}

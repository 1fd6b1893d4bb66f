import i18next from 'i18next';
import { isAtWork } from '../../core/progress';
import { loadModule } from '../../texts/loadModule';

const text = (key: string) => i18next.t(key, { ns: 'home' });

async function ask(leave: () => unknown) {
  const { showConfirmModal } = await loadModule(() => import('../../kit/dialogs/showConfirmModal'));
  showConfirmModal({
    title: text('Leave before everything is saved?'),
    content: text('Changes are still being saved. If you leave now, the rest of them will be missing.'),
    okText: text('Leave anyway'),
    cancelText: text('Stay'),
    okButton: { danger: true, type: 'default' },
    onOk: async () => void leave(),
  });
}

/**
 * For presses that sign out or go on as somebody else: long work ends with its session. Whoever has begun some is
 * asked first, as the browser does before the page is closed.
 */
export function leaveSession(leave: () => unknown): void {
  if (isAtWork()) ask(leave).catch(leave);
  else leave();
}

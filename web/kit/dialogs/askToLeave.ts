import i18next from 'i18next';
import { loadModule } from '../../texts/loadModule';

const text = (key: string) => i18next.t(key, { ns: 'home' });

/**
 * Asks before leaving; `loss` says what would be lost. If the dialog's code can't be loaded, it leaves without asking.
 */
export async function askToLeave(loss: string, leave: () => void) {
  const module = await loadModule(() => import('./showConfirmModal')).catch(() => null);
  if (!module) return leave();
  module.showConfirmModal({
    title: text('Leave before everything is saved?'),
    content: text(loss),
    okText: text('Leave anyway'),
    cancelText: text('Stay'),
    okButton: { danger: true, type: 'default' },
    onOk: async () => leave(),
  });
}

import i18next from 'i18next';
import { showConfirmModal } from '../kit/dialogs/showConfirmModal';

const text = (key: string, variables?: object) => i18next.t(key, { ns: 'home', ...variables });

export const askToSwitchAccount = (current: string, other: string, goOn: () => Promise<unknown>) =>
  showConfirmModal({
    title: text('Go on as somebody else?'),
    content: text('Offered session', { current, other }),
    okText: text('Go on as {{name}}', { name: other }),
    cancelText: text('Stay'),
    okButton: { type: 'default' },
    width: 520,
    onOk: goOn,
  });

import type { ReactNode } from 'react';
import type { ModalFuncProps } from 'antd';
import { TrashIcon } from '../icons/actionIcons';

/** What the library's `Modal.useModal` and `App.useApp` give, and `Modal` itself. */
type ModalService = {
  confirm: (props: ModalFuncProps) => { update: (props: ModalFuncProps) => void; destroy: () => void };
};

type Question = {
  title: ReactNode;
  content: ReactNode;
  okText: ReactNode;
  cancelText: ReactNode;
  /** The dialog waits for it, and stays open when it fails. */
  onOk: () => Promise<unknown>;
};

/** Asks before something is lost. */
export function showConfirmModal(modal: ModalService, { onOk, ...texts }: Question) {
  const okButton = { danger: true, type: 'default', icon: <TrashIcon size={16} /> } as const;
  const setWorking = (working: boolean) =>
    dialog.update({
      okButtonProps: { ...okButton, loading: working },
      cancelButtonProps: { disabled: working },
      keyboard: !working,
    });
  const dialog = modal.confirm({
    ...texts,
    icon: null,
    focusable: { autoFocusButton: 'cancel' }, // an Enter that is held a little long must not answer
    centered: true,
    width: 600,
    okButtonProps: okButton,
    // Taking `close` and giving back nothing leaves the closing to us.
    onOk: (close: () => void) => {
      setWorking(true);
      void onOk().then(close, () => setWorking(false));
    },
  });
  return dialog;
}

import type { ReactNode } from 'react';
import { Modal, type ButtonProps } from 'antd';
import { TrashIcon } from '../icons/actionIcons';
import { returnFocus } from '../screen/keepFocus';

type Question = {
  title: ReactNode;
  content: ReactNode;
  okText: ReactNode;
  cancelText: ReactNode;
  /** The dialog waits for it, and stays open when it fails. */
  onOk: () => Promise<unknown>;
  /** Of the button that answers yes: to delete is usual. */
  okButton?: ButtonProps;
  width?: number;
};

const DELETE_BUTTON: ButtonProps = { danger: true, type: 'default', icon: <TrashIcon size={16} /> };

/** Asks before something is lost, or costs. */
export function showConfirmModal({ onOk, okButton = DELETE_BUTTON, width = 600, ...texts }: Question) {
  let isWorking = false;
  const setWorking = (working: boolean) => {
    isWorking = working;
    dialog.update({
      okButtonProps: { ...okButton, loading: working },
      cancelButtonProps: { disabled: working },
      keyboard: !working,
    });
  };
  const giveFocusBack = returnFocus();
  const dialog = Modal.confirm({
    ...texts,
    icon: null,
    focusable: { autoFocusButton: 'cancel' }, // an Enter that is held a little long must not answer
    centered: true,
    width,
    afterClose: giveFocusBack,
    okButtonProps: okButton,
    // Taking `close` and giving back nothing leaves the closing to us.
    onOk: (close: () => void) => {
      // The second press of a double click comes before the button shows its spinner.
      if (isWorking) return;
      setWorking(true);
      void onOk().then(close, () => setWorking(false));
    },
  });
  return dialog;
}

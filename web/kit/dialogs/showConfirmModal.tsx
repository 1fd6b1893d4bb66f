import type { ReactNode } from 'react';
import { Modal, type ButtonProps } from 'antd';
import { TrashIcon } from '../icons/actionIcons';
import { returnFocus } from '../screen/keepFocus';

type Question = {
  title: ReactNode;
  content: ReactNode;
  okText: ReactNode;
  cancelText: ReactNode;
  /** The dialog closes when the promise resolves, and stays open when it rejects. */
  onOk: () => Promise<unknown>;
  /** Props of the confirming button. By default it is red and has a trash icon. */
  okButton?: ButtonProps;
  width?: number;
};

const DELETE_BUTTON: ButtonProps = { danger: true, type: 'default', icon: <TrashIcon size={16} /> };

/** Asks the user to confirm an action, such as deleting something. */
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
    focusable: { autoFocusButton: 'cancel' }, // otherwise pressing Enter twice would confirm
    centered: true,
    width,
    afterClose: giveFocusBack,
    okButtonProps: okButton,
    // Ant Design leaves closing the dialog to a handler that takes `close` and returns no promise.
    onOk: (close: () => void) => {
      // A second click can come before the button shows its spinner.
      if (isWorking) return;
      setWorking(true);
      void onOk().then(close, () => setWorking(false));
    },
  });
  return dialog;
}

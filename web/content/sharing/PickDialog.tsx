import { Checkbox, Modal } from 'antd';
import { useLayoutEffect, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { toggled } from '../../kit/lists/toggled';
import { returnFocus } from '../../kit/screen/keepFocus';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import './PickDialog.css';

type Pickable = { key: string; picture: ReactNode; name: string; detail: string };

type PickDialogProps = {
  title: string;
  okText: string;
  hint?: ReactNode;
  items: readonly Pickable[];
  picked: readonly string[];
  onPick: (keys: string[]) => void;
  /** Resolves to true if it succeeded: the dialog then closes. */
  onOk: () => Promise<boolean>;
  onClose: () => void;
};

/** A dialog with a checkbox for each item. If none is selected, the OK button only closes it. */
export function PickDialog({ title, okText, hint, items, picked, onPick, onOk, onClose }: PickDialogProps) {
  const { t } = useTranslation('playlist');
  useLayoutEffect(returnFocus, []);
  const [isBusy, setIsBusy] = useState(false);
  const isMounted = useIsMounted();
  const confirm = async () => {
    setIsBusy(true);
    const isDone = picked.length === 0 || (await onOk());
    setIsBusy(false);
    // If the user has closed this dialog meanwhile, `onClose` would close the next one.
    if (isDone && isMounted.current) onClose();
  };
  const toggle = (key: string) => onPick(toggled(picked, key));
  return (
    <Modal
      open
      centered
      width={640}
      title={title}
      okText={okText}
      cancelText={t('Cancel')}
      confirmLoading={isBusy}
      onOk={() => void confirm()}
      onCancel={onClose}
    >
      <div className="pick-list">
        {hint}
        {items.map(({ key, picture, name, detail }) => (
          <Checkbox
            key={key}
            className={`pick-list-row ${picked.includes(key) ? 'is-picked' : ''}`}
            checked={picked.includes(key)}
            disabled={isBusy}
            onChange={() => toggle(key)}
          >
            {picture}
            <span className="name-lines">
              <strong title={name}>{name}</strong>
              <span title={detail}>{detail}</span>
            </span>
          </Checkbox>
        ))}
      </div>
    </Modal>
  );
}

import { Modal } from 'antd';
import type { ReactNode } from 'react';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { LazyImage } from '../../kit/pictures/LazyImage';
import './ZonesDialog.css';

type ZonesDialogProps = {
  title: string;
  open: boolean;
  onClose: () => void;
  afterOpenChange?: (open: boolean) => void;
  children: ReactNode;
};

/** A dialog that offers zones for an item. Its content is mounted again each time it opens. */
export const ZonesDialog = ({ onClose, ...props }: ZonesDialogProps) => (
  <Modal
    {...props}
    onCancel={onClose}
    className="zones-dialog"
    transitionName="zones-dialog"
    width={520}
    footer={null}
    centered
    destroyOnHidden
  />
);

type DialogItemProps = { kind: string; name: string | null; cover: string | null };

/** The item for which the dialog offers zones. */
export const DialogItem = ({ kind, name, cover }: DialogItemProps) => (
  <div className="zones-dialog-item">
    {cover && <LazyImage src={cover} defaultSrc={DEFAULT_COVER_IMAGE} alt={name ?? ''} />}
    {name && (
      <div className="zones-dialog-item-text">
        <span>{kind}</span>
        <strong title={name}>{name}</strong>
      </div>
    )}
  </div>
);

import { Button, Form, Input, Modal } from 'antd';
import { useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { EventFence } from '../../kit/menus/EventFence';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import './EditDialog.css';

export type ItemDetails = { name: string; description: string };

export const readDetails = ({ name, description }: ItemDetails): ItemDetails => ({ name, description });

type EditDialogProps = {
  item: Partial<ItemDetails>;
  renderCover: (isSaving: boolean) => ReactNode;
  /** Settings below name and description. */
  children?: ReactNode;
  /** Resolves to false if saving failed: the dialog then stays open. */
  onSave: (details: ItemDetails) => Promise<boolean>;
  onClose: () => void;
};

/** What the editors of playlists, stations and schedules have in common. */
export function EditDialog({ item, renderCover, children, onSave, onClose }: EditDialogProps) {
  const { t } = useTranslation(['playlist', 'account']);
  const [isSaving, setIsSaving] = useState(false);
  const isMounted = useIsMounted();
  const { name = '', description = '' } = item;
  const save = async (details: ItemDetails) => {
    setIsSaving(true);
    const isSaved = await onSave(details);
    setIsSaving(false);
    // If the user has closed this dialog meanwhile, `onClose` would close the next one.
    if (isSaved && isMounted.current) onClose();
  };
  return (
    <Modal open centered width={700} footer={null} title={t('Edit details')} onCancel={onClose}>
      {/* Disables the player's keyboard shortcuts: with the focus on a switch, M would mute the music. */}
      <EventFence>
        <Form
          className="edit-dialog"
          layout="vertical"
          requiredMark={false}
          disabled={isSaving}
          initialValues={{ name, description } satisfies ItemDetails}
          onFinish={(details: ItemDetails) => void save(details)}
        >
          {renderCover(isSaving)}
          <div className="edit-dialog-fields">
            <Form.Item
              name="name"
              label={t('title')}
              rules={[{ required: true, whitespace: true, message: '' }]}
            >
              <Input
                autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the dialog is there to be filled in
                placeholder={t('Add a title')}
              />
            </Form.Item>
            <Form.Item name="description" label={t('description')}>
              <Input.TextArea
                placeholder={t('Add an optional description')}
                autoSize={{ minRows: 4, maxRows: 12 }}
              />
            </Form.Item>
            {children && <div className="edit-dialog-settings">{children}</div>}
          </div>
          <Button
            className="edit-dialog-save"
            type="primary"
            htmlType="submit"
            loading={isSaving}
            disabled={isSaving}
          >
            {t('Save', { ns: 'account' })}
          </Button>
        </Form>
      </EventFence>
    </Modal>
  );
}

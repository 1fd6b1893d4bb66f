/*
 * Shows a dialog for the zone held in the store's `editZoneModal` slice and saves changed texts
 * through `changeZone`. Closing means setting that zone to null, whether the user cancels or a
 * save succeeds. A save may outlast its form, so the form checks that it is still mounted before
 * it closes anything.
 */
import { Button, Form, Input, Modal, type InputRef } from 'antd';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { logError } from '../../core/log';
import { editZoneModalActions } from '../../core/modals/editZoneModalSlice';
import { pickEdits } from '../../core/requests/edits';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { changeZone } from '../../core/zones/changeZone';
import type { Zone } from '../../core/zones/zoneTypes';
import { EventFence } from '../../kit/menus/EventFence';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import './EditZoneModal.css';

/** Edits the name and the description of a zone. */
export function EditZoneModal() {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const zone = useAppSelector(state => state.editZoneModal.zone);
  const close = () => dispatch(editZoneModalActions.setZone({ zone: null }));
  // The key gives each zone a form of its own. Without it, a switch to another zone would keep the
  // typed texts and the saving state of the previous one.
  return (
    <Modal open title={t('Edit')} onCancel={close} width={700} footer={null} centered>
      {zone && <ZoneForm key={zone.id} zone={zone} onSaved={close} />}
    </Modal>
  );
}

type ZoneTexts = { name: string; description: string };

/**
 * A missing description becomes an empty string, the value of an empty text field, so leaving the
 * field alone does not count as an edit.
 */
const readTexts = ({ name, description }: Zone): ZoneTexts => ({ name, description: description ?? '' });

function ZoneForm({ zone, onSaved }: { zone: Zone; onSaved: () => void }) {
  const { t } = useTranslation(['playlist', 'account', 'errors']);
  const dispatch = useAppDispatch();
  const [isSaving, setIsSaving] = useState(false);
  // A ref, because `save` has to know after its wait whether the form still exists; a plain value
  // would be the one from before the wait.
  const isMounted = useIsMounted();
  const nameField = useRef<InputRef>(null);
  // Runs once per mounted form, so the name is not selected again when the window regains focus,
  // which would make the next key overwrite it.
  useEffect(() => nameField.current?.select(), []);

  const save = async (texts: ZoneTexts) => {
    setIsSaving(true);
    try {
      // Sends the differences between the zone and the form. If just the name has changed, the
      // description is not sent and cannot overwrite a newer one.
      await dispatch(changeZone(zone.id, pickEdits(readTexts(zone), texts)));
      showSuccessToast(t('zoneUpdatedSuccessfully', { ns: 'errors' }));
      // The user may have closed the dialog and be editing another zone.
      if (isMounted.current) onSaved();
    } catch (error) {
      logError('Failed to save a zone:', error);
      showErrorToast(t('failedToUpdateZone', { ns: 'errors' }));
      // Unlocks the form so that the user can try again with the texts still in place. After a
      // success it stays locked, as the dialog closes.
      setIsSaving(false);
    }
  };
  return (
    // Keeps the keys that are pressed in this form away from the player's shortcuts.
    <EventFence>
      <Form
        className="edit-zone-form"
        layout="vertical"
        requiredMark={false}
        disabled={isSaving}
        initialValues={readTexts(zone)}
        onFinish={(texts: ZoneTexts) => void save(texts)}
      >
        <Form.Item name="name" label={t('title')} rules={[{ required: true, whitespace: true }]} help="">
          <Input
            placeholder={t('Add a title')}
            ref={nameField}
            autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the dialog is there to be filled in
          />
        </Form.Item>
        <Form.Item name="description" label={t('description')}>
          <Input.TextArea
            autoSize={{ minRows: 4, maxRows: 12 }}
            placeholder={t('Add an optional description')}
          />
        </Form.Item>
        <Button type="primary" size="large" htmlType="submit" loading={isSaving}>
          {t('Save', { ns: 'account' })}
        </Button>
      </Form>
    </EventFence>
  );
}

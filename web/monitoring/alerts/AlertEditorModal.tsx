/*
 * Shows a dialog whose visibility and content both follow `state.alerts.currentAlert`. Other
 * components open it by setting that value, and closing it clears the value again. `AlertForm`
 * keeps the entered values in an antd form, turns them into service fields with `toAlertFields`
 * and dispatches either a create or an edit. After a successful save it closes itself through
 * `onClose`; after a failure it stays open with the user's input.
 */
import { Button, Form, Input, Modal } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { createAlert, editAlert } from '../../core/alerts/alertsOperations';
import { alertsActions } from '../../core/alerts/alertsSlice';
import type { Alert } from '../../core/alerts/alertTypes';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { Select } from '../../kit/fields/Select';
import { SlackIcon } from '../../kit/icons/consoleIcons';
import { InfoIcon, MailIcon } from '../../kit/icons/signIcons';
import { EventFence } from '../../kit/menus/EventFence';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import {
  areSlackHooks,
  DAYS,
  HOOK_EXAMPLE,
  splitHooks,
  toAlertFields,
  type AlertFormValues,
} from './alertRules';
import './AlertEditorModal.css';

/** Creates an alert, or edits the one that was chosen. */
export function AlertEditorModal() {
  const { t } = useTranslation('alerts');
  const dispatch = useAppDispatch();
  // Null means closed. An object without an id, such as `{}`, opens the dialog for a new alert,
  // and one with an id opens it for editing.
  const alert = useAppSelector(state => state.alerts.currentAlert);
  const close = () => dispatch(alertsActions.clearCurrentAlert());
  // `destroyOnHidden` discards the form with the dialog. This matters because antd applies
  // `initialValues` only when a form mounts: a form that was kept would show the values of the
  // previous alert.
  return (
    <Modal
      open={alert !== null}
      title={t(alert?.id ? 'Edit Alert' : 'Create Alert')}
      onCancel={close}
      width={600}
      footer={null}
      closable={false}
      centered
      destroyOnHidden
    >
      {alert && <AlertForm alert={alert} onClose={close} />}
    </Modal>
  );
}

/**
 * `alert` is partial because a new alert has no fields yet. The presence of `alert.id` decides
 * between edit and create, for the request as well as for the texts.
 */
function AlertForm({ alert, onClose }: { alert: Partial<Alert>; onClose: () => void }) {
  const { t } = useTranslation('alerts');
  const dispatch = useAppDispatch();
  const { nouns } = useLabelPreferences();
  // Lives in the store, whereas `isSaving` starts as false in each new form. The submit button is
  // disabled while either is true, so a form opened during another operation has to wait for it.
  const isWorking = useAppSelector(state => state.alerts.operationLoading);
  const [isSaving, setIsSaving] = useState(false);
  const isMounted = useIsMounted();
  const [form] = Form.useForm<AlertFormValues>();
  // `useWatch` gives undefined until the field is registered. The fallback shows the webhook field
  // from the first render if the alert already uses Slack.
  const channels = Form.useWatch('channels', form) ?? alert.channels;

  // Webhooks are joined with line breaks for the text area, and `splitHooks` reverses this on
  // saving. The empty lists of a new alert fail the `required` rules until the user chooses
  // something.
  const opened: AlertFormValues = {
    type: alert.type ?? 'stop-playing-zones',
    channels: alert.channels ?? [],
    daysOfWeek: alert.daysOfWeek ?? [],
    slackHooks: alert.slackHooks?.join('\n') ?? '',
  };

  // Runs only after all rules of the mounted fields have passed.
  const save = async (values: AlertFormValues) => {
    setIsSaving(true);
    const data = toAlertFields(values);
    try {
      // `unwrap` turns a rejected thunk into an exception. Without it, a refused request would
      // continue to the success message and close the form.
      if (alert.id) await dispatch(editAlert({ id: alert.id, data })).unwrap();
      else await dispatch(createAlert(data)).unwrap();
      showSuccessToast(t(alert.id ? 'Alert updated successfully' : 'Alert created successfully'));
      // The user may have closed the dialog and be editing another alert.
      if (isMounted.current) onClose();
    } catch (error) {
      logError('Failed to save an alert:', error);
      showErrorToast(t(alert.id ? 'Failed to update alert' : 'Failed to create alert'));
    }
    // Reached after success and failure alike, because the `catch` doesn't rethrow. After a
    // failure this unlocks the fields for another attempt.
    setIsSaving(false);
  };

  // The webhook field is mounted only while "slack" is chosen, so its rule can't block an alert
  // that is sent by e-mail alone. Cancel sets `disabled={false}` to override the form's
  // `disabled`, so the user can leave during a save; the request still continues.
  return (
    // Keeps the keys that are pressed in this form away from the player's shortcuts.
    <EventFence>
      <Form
        form={form}
        layout="vertical"
        requiredMark={false}
        disabled={isSaving}
        initialValues={opened}
        onFinish={(values: AlertFormValues) => void save(values)}
      >
        <Form.Item
          name="type"
          label={t('Alert Type')}
          rules={[{ required: true, message: t('Please select an alert type') }]}
        >
          <Select
            placeholder={t('Select alert type')}
            options={[{ value: 'stop-playing-zones', label: t('Stop Playing Zones', nouns) }]}
            optionRender={({ label }) => (
              <span className="alert-type-option">
                {label}
                <small>{t('Alert when zones stop playing music', nouns)}</small>
              </span>
            )}
          />
        </Form.Item>
        <Form.Item
          name="channels"
          label={t('Notification Channels')}
          rules={[{ required: true, message: t('Please select at least one channel') }]}
        >
          <Select
            mode="multiple"
            maxTagCount="responsive"
            placeholder={t('Select notification channels')}
            options={[
              { value: 'email', label: t('Email'), icon: <MailIcon size={16} /> },
              { value: 'slack', label: t('Slack'), icon: <SlackIcon size={16} /> },
            ].map(({ icon, label, value }) => ({
              value,
              title: label,
              label: (
                <span className="alert-channel-option">
                  {icon}
                  {label}
                </span>
              ),
            }))}
            optionFilterProp="title"
          />
        </Form.Item>
        <Form.Item
          name="daysOfWeek"
          label={t('Days of Week')}
          rules={[{ required: true, message: t('Please select at least one day') }]}
        >
          <Select
            mode="multiple"
            maxTagCount="responsive"
            placeholder={t('Select days of the week')}
            options={DAYS.map(({ value, textKey }) => ({ value, label: t(textKey) }))}
          />
        </Form.Item>
        {channels?.includes('slack') && (
          <Form.Item
            name="slackHooks"
            label={t('Slack Webhook URLs')}
            tooltip={{ title: t('Enter one Slack webhook URL per line'), icon: <InfoIcon size={16} /> }}
            validateFirst
            rules={[
              {
                // The check for an empty list is needed because `every` is true for an empty list:
                // a text of blank lines would otherwise pass `areSlackHooks`.
                validator: async (_, text: string) => {
                  if (splitHooks(text).length === 0)
                    throw new Error(t('Please enter at least one Slack webhook URL'));
                  if (!areSlackHooks(text)) throw new Error(t('Please enter valid Slack webhook URLs'));
                },
              },
            ]}
          >
            <Input.TextArea
              rows={4}
              className="alert-hooks-field"
              spellCheck={false}
              placeholder={HOOK_EXAMPLE}
            />
          </Form.Item>
        )}
        <div className="alert-editor-buttons">
          <Button disabled={false} onClick={onClose}>
            {t('Cancel')}
          </Button>
          <Button type="primary" htmlType="submit" loading={isSaving} disabled={isSaving || isWorking}>
            {t(alert.id ? 'Update Alert' : 'Create Alert')}
          </Button>
        </div>
      </Form>
    </EventFence>
  );
}

/*
 * Edits the music, times and weekdays of one slot, then saves or deletes it. The form of `antd`
 * holds the values: `readValues` fills it, the watched times narrow the lists of the two time
 * fields, and a valid submit goes to `saveSlot`. Both saving and deleting go through `run`, which
 * disables the form meanwhile. Errors wait for the first refused submit and from then on follow
 * the input.
 */
import { Button, Form, type FormRule } from 'antd';
import { useState, type KeyboardEvent } from 'react';
import { useTranslation } from 'react-i18next';
import type { PendingTimeSlot, TimeSlot } from '../../../core/schedules/scheduleTypes';
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import { useAppDispatch } from '../../../core/store/hooks';
import { Select } from '../../../kit/fields/Select';
import { MusicSourceSelect } from './MusicSourceSelect';
import { deleteEditedSlot, readValues, saveSlot, type SlotValues } from './saveSlot';
import { TimeField } from './TimeField';
import { readTime, TIMES } from './timeValues';
import './EditScheduleTimeSlotForm.css';

/** An existing slot that runs past midnight may stay so. New slots have to end on the same day. */
const runsPastMidnight = ({ timeSlot }: TimeSlot | PendingTimeSlot) =>
  timeSlot !== undefined && timeSlot.end.hour <= timeSlot.start.hour;

export function EditScheduleTimeSlotForm({ timeslot }: { timeslot: TimeSlot | PendingTimeSlot }) {
  const { t } = useTranslation(['schedule', 'account', 'days']);
  const dispatch = useAppDispatch();
  const [form] = Form.useForm<SlotValues>();
  const [busy, setBusy] = useState<'save' | 'delete' | null>(null);
  const [wasRefused, setWasRefused] = useState(false);
  // The watched text is undefined at first and may be half typed. Until it can be read as a time,
  // it doesn't limit the list of the other field.
  const startTime = readTime(Form.useWatch('startTime', form)) ?? '';
  const endTime = readTime(Form.useWatch('endTime', form)) ?? '';
  // Judged by the slot as it was passed in and not by the fields, so the rule for their order
  // doesn't change while the user types.
  const isNight = runsPastMidnight(timeslot);

  // The work has already begun when it gets here, because the callers dispatch it in the argument.
  // `busy` names the task, so that only its own button shows the loading state.
  const run = async (name: 'save' | 'delete', work: Promise<void>) => {
    setBusy(name);
    await work;
    setBusy(null);
  };
  const required = (message: string) => [{ required: true, message: t(message) }];
  // Both time fields share this check and differ only in the message. The rule is a function,
  // because only then does the form pass in `getFieldValue`, which is needed to see the other
  // field.
  const timeRules = (orderMessage: string): FormRule[] => [
    ({ getFieldValue }) => ({
      async validator(_, text?: string) {
        if (!readTime(text)) throw new Error(t('Please select time'));
        // A missing or unreadable time in the other field skips the comparison, since that field
        // reports its own error.
        const [start, end] = ['startTime', 'endTime'].map(name => readTime(getFieldValue(name)));
        // Times are compared as text, which follows the clock only with two-digit hours: '09:30'
        // is before '10:00', but '9:30' would not be. A night slot such as 22:00-02:00 only needs
        // two different times.
        const isInOrder = !start || !end || (isNight ? start !== end : start < end);
        if (!isInOrder) throw new Error(t(orderMessage));
      },
    }),
  ];
  return (
    <Form
      form={form}
      className="slot-form"
      layout="vertical"
      requiredMark={false}
      initialValues={readValues(timeslot)}
      // No errors while the user types, until the first save has failed.
      validateTrigger={wasRefused ? 'onChange' : 'onSubmit'}
      onFinishFailed={() => setWasRefused(true)}
      disabled={busy !== null}
      onKeyDown={preventSubmit}
      onFinish={(values: SlotValues) => void run('save', dispatch(saveSlot(timeslot, values)))}
    >
      <Form.Item name="music" label={t('Music source')} rules={required('Please select a music source')}>
        <MusicSourceSelect slot={timeslot} />
      </Form.Item>
      <Form.Item
        name="startTime"
        label={t('Start time')}
        dependencies={wasRefused ? ['endTime'] : []}
        rules={timeRules('Start time must be before end time')}
      >
        <TimeField
          placeholder={t('Start time')}
          times={TIMES.filter(time => isNight || !endTime || time < endTime)}
        />
      </Form.Item>
      <Form.Item
        name="endTime"
        label={t('End time')}
        dependencies={wasRefused ? ['startTime'] : []}
        rules={timeRules('End time must be after start time')}
      >
        <TimeField placeholder={t('End time')} times={TIMES.filter(time => isNight || time > startTime)} />
      </Form.Item>
      <Form.Item name="days" label={t('Days')} rules={required('Please select days')}>
        <Select
          mode="multiple"
          showSearch={false}
          maxTagCount="responsive"
          placeholder={t('Select days')}
          options={WEEKDAYS.map(day => ({ value: day, label: t(day, { ns: 'days' }) }))}
        />
      </Form.Item>
      <div className="slot-form-buttons">
        {timeslot.id && (
          <Button
            danger
            loading={busy === 'delete'}
            onClick={() => void run('delete', dispatch(deleteEditedSlot(timeslot)))}
          >
            {t('Delete', { ns: 'account' })}
          </Button>
        )}
        <Button type="primary" htmlType="submit" loading={busy === 'save'}>
          {t('Save', { ns: 'account' })}
        </Button>
      </div>
    </Form>
  );
}

/** Enter in a field confirms its value, and must not submit the form. */
const preventSubmit = (event: KeyboardEvent) => {
  // Limited to inputs, so that Enter still presses a focused button.
  if (event.key === 'Enter' && event.target instanceof HTMLInputElement) event.preventDefault();
};

import { Button, Form, TimePicker, type GetProps } from 'antd';
import type { Dayjs } from 'dayjs';
import { useEffect, useState, type KeyboardEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../../../core/hooks';
import type { PendingTimeSlot, TimeSlot } from '../../../core/schedules/scheduleTypes';
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import { Select } from '../../../kit/base/fields/Select';
import { ClockIcon } from '../../../kit/base/icons/mediaIcons';
import { useIsUpTo } from '../../../kit/base/screen/windowWidth';
import { MusicSourceSelect } from './MusicSourceSelect';
import { deleteEditedSlot, saveSlot, type SlotValues } from './saveSlot';
import { parseTimeValue, timesFrom, timesUpTo } from './timeValues';
import './EditScheduleTimeSlotForm.css';

const readValues = ({ station, playlist, days, timeSlot }: TimeSlot | PendingTimeSlot) => ({
  music: station ?? playlist ?? undefined,
  // Some records have them in other letters.
  days: WEEKDAYS.filter(day => days?.some(each => each.toLowerCase() === day)),
  startTime: parseTimeValue(timeSlot?.start.hour) ?? undefined,
  endTime: parseTimeValue(timeSlot?.end.hour) ?? undefined,
});

export function EditScheduleTimeSlotForm({ timeslot }: { timeslot: TimeSlot | PendingTimeSlot }) {
  const { t } = useTranslation(['schedule', 'account', 'days']);
  const dispatch = useAppDispatch();
  const [form] = Form.useForm<SlotValues>();
  const [busy, setBusy] = useState<'save' | 'delete' | null>(null);
  const startTime = Form.useWatch('startTime', form);
  const endTime = Form.useWatch('endTime', form);
  useEffect(() => {
    form.resetFields();
    form.setFieldsValue(readValues(timeslot));
  }, [form, timeslot]);

  const run = async (name: 'save' | 'delete', work: Promise<void>) => {
    setBusy(name);
    await work;
    setBusy(null);
  };
  const required = (message: string) => [{ required: true, message: t(message) }];
  return (
    <Form
      form={form}
      className="slot-form"
      layout="vertical"
      requiredMark={false}
      disabled={busy !== null}
      onKeyDown={keepOpen}
      onFinish={(values: SlotValues) => void run('save', dispatch(saveSlot(timeslot, values)))}
    >
      <Form.Item name="music" label={t('Music source')} rules={required('Please select a music source')}>
        <MusicSourceSelect slot={timeslot} />
      </Form.Item>
      <Form.Item
        name="startTime"
        label={t('Start time')}
        rules={required('Please select time')}
        getValueFromEvent={withoutSeconds}
      >
        <TimeField placeholder={t('Start time')} disabledTime={() => timesFrom(endTime)} />
      </Form.Item>
      <Form.Item
        name="endTime"
        label={t('End time')}
        rules={required('Please select time')}
        getValueFromEvent={toEnd}
      >
        <TimeField placeholder={t('End time')} disabledTime={() => timesUpTo(startTime)} />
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

/** In its fields, Enter takes the time or the entry that was chosen; there may be more to change. */
const keepOpen = (event: KeyboardEvent) => {
  if (event.key === 'Enter' && event.target instanceof HTMLInputElement) event.preventDefault();
};

/** The field takes those of the present moment. */
const withoutSeconds = (time: Dayjs | null) => time?.second(0);

/** The last minute of a day is meant whole: what ends with it goes on until midnight. */
const toEnd = (time: Dayjs | null) => time?.second(time.format('HH:mm') === '23:59' ? 59 : 0);

/** A phone shows no keyboard over the hours. */
const TimeField = (props: GetProps<typeof TimePicker>) => (
  <TimePicker
    {...props}
    format="HH:mm"
    minuteStep={5}
    needConfirm={false}
    showNow={false}
    hideDisabledOptions
    inputReadOnly={useIsUpTo('phone')}
    suffix={<ClockIcon size={16} />}
  />
);

import { DatePicker, type GetProps } from 'antd';
import { CalendarIcon } from '../icons/signIcons';
import { useIsWindowUpTo } from '../screen/windowWidth';
import './DateRange.css';

type DateRangeProps = GetProps<typeof DatePicker.RangePicker>;

/** On phones it shows one month at a time, and the on-screen keyboard stays closed. */
export const DateRange = (props: DateRangeProps) => (
  <DatePicker.RangePicker
    separator="–"
    suffix={<CalendarIcon size={16} />}
    inputReadOnly={useIsWindowUpTo('phone')}
    {...props}
    classNames={{ popup: { root: 'date-range-popup' } }}
  />
);

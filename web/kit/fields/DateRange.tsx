import { DatePicker, type GetProps } from 'antd';
import { CalendarIcon } from '../icons/signIcons';
import { useIsWindowUpTo } from '../screen/windowWidth';
import './DateRange.css';

type DateRangeProps = GetProps<typeof DatePicker.RangePicker>;

/** Two days and all between them. A phone shows one month at a time, and no keyboard over it. */
export const DateRange = (props: DateRangeProps) => (
  <DatePicker.RangePicker
    separator="–"
    suffix={<CalendarIcon size={16} />}
    inputReadOnly={useIsWindowUpTo('phone')}
    {...props}
    classNames={{ popup: { root: 'date-range-popup' } }}
  />
);

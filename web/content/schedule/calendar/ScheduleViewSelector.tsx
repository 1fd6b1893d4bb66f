/*
 * Lets the user choose which hour the calendar's columns start at. The choice lives in the store:
 * an entry dispatches its `isShifted` value, and the new state then decides which entry is marked
 * and what the button says.
 */
import { useTranslation } from 'react-i18next';
import { scheduleActions } from '../../../core/schedules/scheduleSlice';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { CaretDownIcon } from '../../../kit/icons/signIcons';
import { ActionMenuDropdown, chosenEntry } from '../../../kit/menus/ActionMenuDropdown';
import './ScheduleViewSelector.css';

/**
 * `label` and `hint` are translation keys, resolved on render. The button repeats both label keys,
 * so a renamed key must change there too.
 */
const LAYOUTS = [
  { key: 'standard', label: 'standard', hint: 'standardHint', isShifted: false },
  { key: 'business', label: 'businessHours', hint: 'businessHoursHint', isShifted: true },
];

/** Dropdown to start the days of the calendar at midnight or at 08:00. The button shows the current choice. */
export function ScheduleViewSelector({ variant = 'default' }: { variant?: 'default' | 'input' }) {
  const { t } = useTranslation('scheduleView');
  const dispatch = useAppDispatch();
  const isShiftedNow = useAppSelector(({ schedule }) => schedule.isShiftedLayout);
  return (
    <ActionMenuDropdown
      trigger={['click']}
      placement="bottomRight"
      items={LAYOUTS.map(({ key, label, hint, isShifted }) => ({
        key,
        label: (
          <span className="schedule-layout-entry">
            {t(label)}
            <small>{t(hint)}</small>
          </span>
        ),
        // The spread below adds `chosenEntry` only where the values match; spreading `false` adds
        // nothing.
        onClick: () => dispatch(scheduleActions.setShiftedLayout(isShifted)),
        ...(isShifted === isShiftedNow && chosenEntry),
      }))}
    >
      <button type="button" className={`schedule-layout is-${variant}`} aria-haspopup="menu">
        <span>{t(isShiftedNow ? 'businessHours' : 'standard')}</span>
        <CaretDownIcon size={16} />
      </button>
    </ActionMenuDropdown>
  );
}

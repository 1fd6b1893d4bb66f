import { Input } from 'antd';
import { useId, useLayoutEffect, useRef, useState, type KeyboardEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { ClockIcon } from '../../../kit/icons/mediaIcons';
import './TimeField.css';
import { findNeighbour, findPlace, isUsual, mayBecome, readTime } from './timeValues';

type TimeFieldProps = {
  value?: string;
  onChange?: (text: string) => void;
  placeholder: string;
  /** Sorted options for the list. The user can also type other times. */
  times: readonly string[];
};

/** In px, the same as in TimeField.css. */
const ROW_HEIGHT = 32;

/** A field for a time of day, typed or chosen from a list. `value` is the text in the field, which may be invalid. */
export function TimeField({ value = '', onChange, times, ...field }: TimeFieldProps) {
  const { t } = useTranslation('schedule');
  const listId = useId();
  const [state, setState] = useState<'closed' | 'open' | 'typing'>('closed');
  const usual = times.filter(isUsual);
  const offered = state === 'typing' ? times.filter(time => time !== value && mayBecome(value, time)) : usual;
  const isOpen = state !== 'closed' && offered.length > 0;
  const toId = (time: string) => `${listId}${time}`;
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    // Two earlier times stay visible above the selected one.
    list.current?.scrollTo({ top: (findPlace(offered, value) - 2) * ROW_HEIGHT });
    // oxlint-disable-next-line react/exhaustive-deps -- an open list only changes with `value`
  }, [isOpen, value]);

  const choose = (time: string) => {
    onChange?.(time);
    setState('closed');
  };
  const pressKey = (event: KeyboardEvent) => {
    const { key } = event;
    if (key === 'ArrowDown' || key === 'ArrowUp') {
      event.preventDefault();
      onChange?.(findNeighbour(usual, value, key === 'ArrowDown') ?? value);
      setState('open');
    } else if (isOpen && (key === 'Enter' || key === 'Escape')) {
      // Escape would also close the dialog.
      event.stopPropagation();
      event.preventDefault();
      setState('closed');
    }
  };
  const leave = () => {
    setState('closed');
    const time = readTime(value);
    if (time && time !== value) onChange?.(time);
  };

  return (
    <div className="time-field">
      <Input
        {...field}
        role="combobox"
        aria-expanded={isOpen}
        aria-controls={isOpen ? listId : undefined}
        aria-activedescendant={isOpen && offered.includes(value) ? toId(value) : undefined}
        autoComplete="off"
        inputMode="numeric"
        suffix={<ClockIcon size={16} />}
        value={value}
        onChange={event => {
          onChange?.(event.target.value);
          setState('typing');
        }}
        onKeyDown={pressKey}
        onFocus={event => event.target.select()}
        // Otherwise Safari removes the selection after the click.
        onMouseUp={event => event.preventDefault()}
        onClick={event => {
          if (state === 'typing') return;
          // Selects the text, so that typing replaces it.
          event.currentTarget.select();
          setState('open');
        }}
        onBlur={leave}
      />
      {isOpen && (
        <div
          ref={list}
          id={listId}
          className="time-list"
          role="listbox"
          tabIndex={-1}
          aria-label={t('Time')}
          // The field keeps the focus.
          onMouseDown={event => event.preventDefault()}
        >
          {offered.map(time => (
            // oxlint-disable-next-line jsx-a11y/click-events-have-key-events -- the input handles the keys
            <div
              key={time}
              id={toId(time)}
              role="option"
              tabIndex={-1}
              aria-selected={time === value}
              onClick={() => choose(time)}
            >
              {time}
            </div>
          ))}
        </div>
      )}
    </div>
  );
}

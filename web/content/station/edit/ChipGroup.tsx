/*
 * Shows options as chips and reports the new value through `onChange`, without keeping a selection
 * itself. `multiple` decides whether the value is a list or a single string, both for the types
 * and in `press`.
 */
import type { ReactNode } from 'react';
import { Chip } from '../../../kit/chips/Chip';
import './ChipGroup.css';

type ChipOption<Value> = { value: Value; label: ReactNode; tooltip?: string; disabled?: boolean };

type Choice<Value> =
  | { multiple: true; value?: readonly Value[]; onChange?: (value: Value[]) => void }
  | { multiple?: false; value?: Value; onChange?: (value: Value) => void };

type ChipGroupProps<Value> = Choice<Value> & {
  options: readonly ChipOption<Value>[];
  disabled?: boolean;
  id?: string;
  'aria-label': string;
  'aria-describedby'?: string;
};

/** A form field to select one or several values by clicks on chips. */
export function ChipGroup<Value extends string>({
  options,
  disabled = false,
  id,
  'aria-label': label,
  'aria-describedby': errorId,
  ...choice
}: ChipGroupProps<Value>) {
  const isSelected = (value: Value) =>
    choice.multiple ? Boolean(choice.value?.includes(value)) : choice.value === value;
  const press = (pressed: Value) => {
    if (choice.multiple) {
      const values = options.map(({ value }) => value);
      // Flips the pressed value and keeps the others. With options a, b, c and the value [c],
      // pressing a gives [a, c]: the order is that of the options, and values without an option
      // are dropped.
      choice.onChange?.(values.filter(value => isSelected(value) !== (value === pressed)));
    } else if (!isSelected(pressed)) {
      // A second press on the selected chip does nothing, so a single choice can't be cleared
      // here.
      choice.onChange?.(pressed);
    }
  };
  // The negative `tabIndex` lets code focus the group, while the Tab key skips it.
  return (
    <div
      id={id}
      className="chip-group"
      role="group"
      aria-label={label}
      aria-describedby={errorId}
      tabIndex={-1}
    >
      {options.map(option => (
        <Chip
          key={option.value}
          text={option.label}
          tooltip={option.tooltip}
          active={isSelected(option.value)}
          ariaPressed={isSelected(option.value)}
          disabled={disabled || option.disabled}
          onClick={() => press(option.value)}
        />
      ))}
    </div>
  );
}

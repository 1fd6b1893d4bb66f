import type { ChangeEvent } from 'react';
import { ConfigProvider, type SelectProps } from 'antd';
import { CaretDownIcon } from '../icons/signIcons';
import { flattenSelectOptions, isPlain } from './selectOptions';
import './NativeMobileSelect.css';

type Option = NonNullable<SelectProps['options']>[number];

type NativeMobileSelectProps = Omit<SelectProps, 'onChange'> & {
  /** Choosing the empty entry passes `undefined` and `null`. */
  onChange?(value: unknown, option?: Option | Option[] | null): void;
  name?: string;
};

export function NativeMobileSelect(props: NativeMobileSelectProps) {
  const { componentDisabled: isFormDisabled } = ConfigProvider.useConfig();
  const {
    value,
    defaultValue,
    allowClear,
    placeholder,
    disabled = isFormDisabled,
    loading,
    size = '',
    className = '',
  } = props;
  const items = flattenSelectOptions(props.options) ?? [];
  const canBeEmpty = Boolean(allowClear || placeholder);
  const find = (wanted: unknown) => items.find(item => String(item.value) === String(wanted));
  // `Form.Item` passes `value: undefined` while the field is empty, so the select is controlled even without a value.
  const isControlled = 'value' in props;
  const chosen = find(isControlled ? value : defaultValue);
  const text = String(chosen?.value ?? '');

  // `target.value` is always a string; `onChange` gets the option's own value, which may be a number.
  const report = ({ target }: ChangeEvent<HTMLSelectElement>) => {
    const item = find(target.value);
    props.onChange?.(item?.value, item ?? null);
  };

  return (
    <span className={`native-mobile-select ${size} ${className}`} style={props.style}>
      <select
        className="native-mobile-select__control"
        id={props.id}
        name={props.name}
        aria-label={props['aria-label']}
        disabled={disabled || loading}
        onChange={report}
        {...(isControlled ? { value: text } : { defaultValue: text })}
      >
        {/* Without an empty entry the browser would show the first option as selected, and choosing it would do
            nothing. */}
        {(canBeEmpty || !chosen) && (
          <option value="" hidden={!canBeEmpty} disabled={!canBeEmpty}>
            {isPlain(placeholder) ? placeholder : ''}
          </option>
        )}
        {items.map(item => (
          <option key={item.value} value={item.value} disabled={item.disabled}>
            {item.label}
          </option>
        ))}
      </select>
      <CaretDownIcon size={16} />
    </span>
  );
}

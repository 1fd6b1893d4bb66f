import type { ChangeEvent } from 'react';
import { ConfigProvider, type SelectProps } from 'antd';
import { CaretDownIcon } from '../icons/signIcons';
import { flattenSelectOptions, isPlain } from './selectOptions';
import './NativeMobileSelect.css';

type Option = NonNullable<SelectProps['options']>[number];

type NativeMobileSelectProps = Omit<SelectProps, 'onChange'> & {
  /** The empty entry has neither value nor option. */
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
  // A form that holds nothing yet gives a value, too: undefined.
  const isControlled = 'value' in props;
  const chosen = find(isControlled ? value : defaultValue);
  const text = String(chosen?.value ?? '');

  // A number stays a number.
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
        {/* Without it the browser would show the first entry as chosen, which could then not be picked. */}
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

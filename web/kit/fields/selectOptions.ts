import type { SelectProps } from 'antd';

type NativeOption = { value: string | number; label: string; disabled?: boolean };

/** Converts options for `NativeMobileSelect`. Returns null for groups, and for labels that aren't plain text. */
export function flattenSelectOptions(options: SelectProps['options'] = []) {
  const plain: NativeOption[] = [];
  for (const { value, label, disabled, options: group } of options) {
    if (Array.isArray(group) || !isPlain(value) || !isPlain(label)) return null;
    plain.push({ value, label: String(label), disabled });
  }
  return plain;
}

export const isPlain = (value: unknown): value is string | number =>
  typeof value === 'string' || typeof value === 'number';

/** Whether `NativeMobileSelect` supports all these properties. */
export const isNativeSelectEligible = (props: SelectProps) =>
  !props.mode &&
  !props.showSearch &&
  !props.optionRender &&
  !props.menuItemSelectedIcon &&
  !props.labelInValue &&
  !props.tokenSeparators &&
  flattenSelectOptions(props.options) !== null;

import { Segmented } from 'antd';
import './ChoiceSwitch.css';

type ChoiceSwitchProps<Value extends string> = {
  label: string;
  value: Value;
  options: { value: Value; label: string }[];
  onChange: (value: Value) => void;
};

/** For two or three choices, which are all visible. */
export const ChoiceSwitch = <Value extends string>({ label, ...props }: ChoiceSwitchProps<Value>) => (
  <Segmented className="choice-switch" shape="round" aria-label={label} tabIndex={-1} {...props} />
);

import { useState, type CSSProperties } from 'react';
import { description } from '../../kit/hints/description';

type MiniRangeProps = {
  label: string;
  max: number;
  step: number;
  value: number;
  /** Announced by screen readers instead of the value. */
  valueText: string;
  /** Why the slider is disabled. */
  lockReason?: string;
  onChange: (value: number) => void;
};

/** The browser's own slider, which also works in a picture-in-picture window. */
export function MiniRange({ label, max, step, value, valueText, lockReason, onChange }: MiniRangeProps) {
  /**
   * The value that the user has selected, until the prop `value` is the same. Without it the slider would jump back.
   */
  const [held, setHeld] = useState<number | null>(null);
  if (held === value) setHeld(null);
  const shown = held ?? value;
  const share = max > 0 ? Math.min(100, (shown / max) * 100) : 0;
  const style: CSSProperties & Record<'--filled', string> = { '--filled': `${share}%` };
  return (
    <input
      type="range"
      className="mp-range"
      aria-label={label}
      aria-valuetext={valueText}
      min={0}
      max={max}
      step={step}
      value={shown}
      title={lockReason}
      {...description(lockReason)}
      disabled={lockReason !== undefined || !max}
      style={style}
      onChange={({ target }) => {
        setHeld(target.valueAsNumber);
        onChange(target.valueAsNumber);
      }}
    />
  );
}

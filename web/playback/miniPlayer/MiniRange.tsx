import type { CSSProperties } from 'react';

type MiniRangeProps = {
  label: string;
  max: number;
  step: number;
  value: number;
  onChange: (value: number) => void;
};

/** The browser's own slider: it works in every document. */
export function MiniRange({ label, max, step, value, onChange }: MiniRangeProps) {
  const share = max > 0 ? Math.min(100, (value / max) * 100) : 0;
  const style: CSSProperties & Record<'--filled', string> = { '--filled': `${share}%` };
  return (
    <input
      type="range"
      className="mp-range"
      aria-label={label}
      min={0}
      max={max}
      step={step}
      value={value}
      disabled={!max}
      style={style}
      onChange={event => onChange(event.target.valueAsNumber)}
    />
  );
}

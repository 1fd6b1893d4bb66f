import type { ReactNode } from 'react';
import { InfoTip } from '../hints/InfoTip';
import './ConsoleCard.css';

type ConsoleCardProps = {
  title: ReactNode;
  tooltip?: string;
  value: number | string;
  /** Shown as "/12" after the value, instead of the suffix. */
  totalValue?: number;
  suffix?: ReactNode;
  icon?: ReactNode;
  onClick?: () => void;
  backgroundColor?: string;
  /** Where the background colour begins to fade and where it has faded out, in percent of the height. */
  backgroundRange?: [number, number];
};

/** One number with a title and an icon. */
export function ConsoleCard({
  title,
  tooltip,
  value,
  totalValue,
  suffix,
  icon,
  onClick,
  backgroundColor,
  backgroundRange: [from, to] = [50, 250],
}: ConsoleCardProps) {
  const background = backgroundColor && `linear-gradient(${backgroundColor} ${from}%, var(--stage) ${to}%)`;
  return (
    <div className={`console-card ${onClick ? 'clickable' : ''}`} style={{ background }}>
      <span className="console-card-title">
        {title}
        {tooltip && <InfoTip text={tooltip} size={14} />}
      </span>
      <span className="console-card-figure">
        {icon && <span className="console-card-icon">{icon}</span>}
        <span className="console-card-value">{value}</span>
        <span className="console-card-suffix">{totalValue === undefined ? suffix : `/${totalValue}`}</span>
      </span>
      {/* Covers the whole card, except for the info icon. */}
      {onClick && (
        <button
          type="button"
          className="console-card-button"
          aria-label={typeof title === 'string' ? title : undefined}
          onClick={onClick}
        />
      )}
    </div>
  );
}

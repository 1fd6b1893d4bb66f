/*
 * Draws the tooltip of a chart from the values that Recharts passes in: an optional heading and a
 * line with a coloured mark for each entry.
 */
import { PRIMARY_COLOR } from '../../core/config';
import { withColon } from '../../texts/formats';

type Entry = { name?: string | number; value?: unknown; payload?: { fill?: string } };

type ChartTooltipProps = {
  // Recharts sets `active`, `label` and `payload`.
  active?: boolean;
  label?: string | number;
  payload?: readonly Entry[];
  /**
   * Without this function the tooltip has no heading, even if Recharts sets a label.
   */
  formatLabel?: (label: string) => string;
};

export function ChartTooltip({ active, label, payload = [], formatLabel }: ChartTooltipProps) {
  // Drops missing values but keeps 0, which a plain truth test would lose. If nothing remains, no
  // empty box is drawn.
  const entries = payload.filter(({ value }) => value !== undefined && value !== null && value !== '');
  if (!active || entries.length === 0) return null;
  return (
    <div className="console-tooltip">
      {formatLabel && label !== undefined && <strong>{formatLabel(String(label))}</strong>}
      {entries.map(({ name, value, payload: point }) => (
        <span key={name}>
          <i style={{ background: point?.fill ?? PRIMARY_COLOR }} />
          {`${withColon(String(name))} ${String(value)}`}
        </span>
      ))}
    </div>
  );
}

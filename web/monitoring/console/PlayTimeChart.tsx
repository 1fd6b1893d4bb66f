/*
 * Draws the daily play times as bars, with two tabs that switch between minutes and tracks. The
 * raw days are sorted and converted to points once; a tab only changes which field of these points
 * is drawn, so switching needs no new data. The chart itself is hidden from screen readers, which
 * get a table with the same points instead. Days stay strings in the points and are parsed only
 * when a label is formatted.
 */
import { useId, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Bar, BarChart, CartesianGrid, ResponsiveContainer, Tooltip, XAxis, YAxis } from 'recharts';
import { PRIMARY_COLOR } from '../../core/config';
import { moveFocusByArrows } from '../../kit/screen/arrowKeys';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import { BusyRing } from '../../kit/waiting/BusyRing';
import { formatDate } from '../../texts/formats';
import { ChartTooltip } from './ChartTooltip';
import { readDay, toPlayTimePoints, type DailyPlaySummary, type PlayTimePoint } from './playSummary';

type PlayTimeChartProps = { data: DailyPlaySummary[]; loading: boolean };

/**
 * `as const` keeps the data keys as literal types, so that `shown.dataKey` fits the props of
 * `DayBars`. Each key must be a numeric field of `PlayTimePoint`.
 */
const TABS = [
  { textKey: 'minutesPlayed', dataKey: 'totalMinutes' },
  { textKey: 'songsPlayed', dataKey: 'playCount' },
] as const;

/** Bar chart of the minutes or tracks that were played each day. */
export function PlayTimeChart({ data, loading }: PlayTimeChartProps) {
  const { t } = useTranslation('dashboard');
  const panelId = useId();
  // Holds an element of `TABS` itself, not a copy, because the buttons find the selected tab with
  // `===`.
  const [shown, setShown] = useState<(typeof TABS)[number]>(TABS[0]);
  // Sorting and converting depend on the data alone, so a click on a tab reuses the points.
  const points = useMemo(() => toPlayTimePoints(data), [data]);
  // Only the selected tab has a `tabIndex` of 0. The Tab key thus stops once at the tab list, and
  // the arrow keys move on from there. Moving the focus doesn't select a tab; a click does, which
  // browsers also fire for Enter and Space on a button.
  return (
    <div className="console-box console-plays">
      <div className="console-plays-bar">
        <div role="tablist" tabIndex={-1} aria-label={t('Playback')} onKeyDown={moveFocusByArrows}>
          {TABS.map(tab => (
            <button
              key={tab.dataKey}
              type="button"
              role="tab"
              aria-selected={tab === shown}
              aria-controls={panelId}
              tabIndex={tab === shown ? 0 : -1}
              onClick={() => setShown(tab)}
            >
              {t(tab.textKey)}
            </button>
          ))}
        </div>
        <span>{t('dataPlayedRange')}</span>
      </div>
      <div id={panelId} role="tabpanel" aria-label={t(shown.textKey)}>
        {loading ? (
          <div className="console-plays-waiting">
            <BusyRing size={28} />
          </div>
        ) : (
          <DayBars points={points} dataKey={shown.dataKey} name={t(shown.textKey)} />
        )}
      </div>
    </div>
  );
}

type DayBarsProps = { points: PlayTimePoint[]; dataKey: 'totalMinutes' | 'playCount'; name: string };

/**
 * Both axes share this style, so their labels look the same.
 */
const TICK = { fill: 'var(--text-2)', fontSize: 12, fontFamily: 'var(--font-num)' };

function DayBars({ points, dataKey, name }: DayBarsProps) {
  // An SVG gradient is referenced by its id, which is global to the HTML document. A generated id
  // keeps two charts on one page from using each other's gradient.
  const gradient = useId();
  // Goes through `readDay`, because a plain `new Date('2025-03-10')` is midnight in UTC and would
  // show 9 March to users west of Greenwich.
  const formatLong = (date: string) => formatDate(readDay(date), { dateStyle: 'full' });
  // Labels of five digits need more width: the axis ends at 10000 if the highest value is 8001, for example.
  const isLarge = points.some(point => point[dataKey] > 5000);
  // The drawing is `aria-hidden` and its accessibility layer is off, so it takes no keyboard
  // focus. The table after it is hidden visually and carries the same values for screen readers. A
  // new field in the chart therefore has to be added to the table, too.
  return (
    <>
      <div aria-hidden>
        <ResponsiveContainer width="100%" height={470}>
          <BarChart
            data={points}
            barCategoryGap="28%"
            accessibilityLayer={false}
            margin={{ top: 8, right: 8 }}
          >
            <defs>
              <linearGradient id={gradient} x1="0" y1="0" x2="0" y2="1">
                <stop offset="0%" stopColor={PRIMARY_COLOR} stopOpacity={0.95} />
                <stop offset="100%" stopColor={PRIMARY_COLOR} stopOpacity={0.45} />
              </linearGradient>
            </defs>
            <CartesianGrid vertical={false} stroke="var(--line-strong)" strokeDasharray="3 4" />
            <XAxis
              dataKey="date"
              tickFormatter={(date: string) => formatDate(readDay(date), { month: 'short', day: 'numeric' })}
              tick={TICK}
              tickLine={false}
              axisLine={false}
            />
            <YAxis
              width={isLarge ? 'auto' : 36}
              tick={TICK}
              tickSize={2}
              tickLine={false}
              axisLine={false}
              allowDecimals={false}
            />
            <Tooltip
              cursor={{ fill: 'var(--fill)', stroke: 'none' }}
              isAnimationActive={false}
              content={<ChartTooltip formatLabel={formatLong} />}
            />
            <Bar
              dataKey={dataKey}
              name={name}
              fill={`url(#${gradient})`}
              maxBarSize={48}
              radius={[6, 6, 0, 0]}
              isAnimationActive={false}
            />
          </BarChart>
        </ResponsiveContainer>
        <div className="console-legend">
          <span>
            <i style={{ background: PRIMARY_COLOR }} />
            {name}
          </span>
        </div>
      </div>
      <table style={VISUALLY_HIDDEN_STYLE}>
        <caption>{name}</caption>
        <tbody>
          {points.map(point => (
            <tr key={point.date}>
              <th scope="row">{formatLong(point.date)}</th>
              <td>{point[dataKey]}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </>
  );
}

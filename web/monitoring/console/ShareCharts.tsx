/*
 * Draws two donuts for the zones of a location: what they play on, and which types of media they
 * are set to play. Each chart selects its counts from the store, replaces the raw values with
 * readable names and passes them to a common donut. The counts arrive sorted from largest to
 * smallest, and both the folding of small shares and the figure in the centre rely on that order.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Pie, PieChart, Tooltip } from 'recharts';
import { CHART_COLORS } from '../../core/config';
import { useAppSelector } from '../../core/store/hooks';
import { isEqual } from '../../core/store/reuseEqual';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { DeviceSpeakerIcon } from '../../kit/icons/playerIcons';
import { capitalize } from '../../kit/screen/text';
import { ChartTooltip } from './ChartTooltip';
import {
  foldSmallShares,
  selectMediaTypeShares,
  selectSourceShares,
  type SelectedLocation,
  type Share,
} from './consoleCounts';

type ChartProps = { selectedLocation: SelectedLocation };

/** Shares of the players and devices on which the zones play. */
export function ZoneSourcesChart({ selectedLocation }: ChartProps) {
  const { t } = useTranslation(['dashboard', 'zones']);
  // The selector returns fresh objects after each change of the zones. `shallowEqual` would
  // compare these by identity and see a difference even if no count had changed.
  const shares = useAppSelector(state => selectSourceShares(state, selectedLocation), isEqual);
  // A source whose translation is empty keeps its raw value as its name.
  const named = shares.map(({ value, count }) => ({
    value: t(value) || value,
    count,
  }));
  // Folding keeps the nine largest sources if there are more than ten and adds up the others, so
  // the total and the percentages stay right.
  return (
    <ShareChart
      title={t('sourcesTitle')}
      shares={foldSmallShares(named, t('Others'))}
      emptyIcon={<DeviceSpeakerIcon size={40} />}
    />
  );
}

/** Shares of the media types that the zones are set to play. */
export function MediaTypesChart({ selectedLocation }: ChartProps) {
  const { t } = useTranslation('dashboard');
  const shares = useAppSelector(state => selectMediaTypeShares(state, selectedLocation), isEqual);
  // The second argument is the default text: a type without a translation shows its own
  // capitalized name.
  const nameOf = (type: string) => t(type, capitalize(type));
  return (
    <ShareChart
      title={t('mediaTypesChartTitle')}
      shares={shares.map(({ value, count }) => ({ value: nameOf(value), count }))}
      emptyIcon={<MusicIcon size={40} />}
    />
  );
}

type ShareChartProps = { title: string; shares: Share[]; emptyIcon: ReactNode };

function ShareChart({ title, shares, emptyIcon }: ShareChartProps) {
  const { t } = useTranslation('dashboard');
  // Zones without a value were left out of the counts, so the percentages refer to the counted
  // zones only.
  const total = shares.reduce((sum, { count }) => sum + count, 0);
  // Percentages are rounded one by one and may not add up to 100: three shares of 1 give 33% each.
  // An empty list makes a total of 0, but then there is no slice to divide. Colours repeat from
  // the start if there are more slices than colours.
  const slices = shares.map(({ value, count }, index) => ({
    name: value,
    count,
    percent: `${Math.round((count / total) * 100)}%`,
    fill: CHART_COLORS[index % CHART_COLORS.length],
  }));
  // The first slice is the largest single value, and the centre of the donut shows it. It is
  // undefined for an empty list, which selects the "No data" view. A folded rest comes last, so it
  // never takes this place.
  const [leader] = slices;
  return (
    <section className="console-box console-share">
      <h3>{title}</h3>
      {leader ? (
        <>
          <div className="console-donut" aria-hidden>
            <PieChart width={200} height={200} accessibilityLayer={false}>
              <Pie
                data={slices}
                rootTabIndex={-1}
                dataKey="count"
                nameKey="name"
                innerRadius={62}
                outerRadius={84}
                paddingAngle={slices.length > 1 ? 3 : 0}
                cornerRadius={6}
                startAngle={90}
                endAngle={-270}
                stroke="none"
                isAnimationActive={false}
              />
              <Tooltip content={<ChartTooltip />} isAnimationActive={false} />
            </PieChart>
            <div className="console-donut-centre">
              <strong>{leader.percent}</strong>
              <span>{leader.name}</span>
            </div>
          </div>
          <ul className="console-legend">
            {slices.map(({ name, percent, fill }) => (
              <li key={name}>
                <i style={{ background: fill }} />
                <span title={name}>{name}</span> <strong>{percent}</strong>
              </li>
            ))}
          </ul>
        </>
      ) : (
        <div className="console-no-data">
          {emptyIcon}
          {t('No data available')}
        </div>
      )}
    </section>
  );
}

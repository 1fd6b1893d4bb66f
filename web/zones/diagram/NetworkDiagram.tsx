/*
 * Draws a company, its locations and their zones as a tree, for brand admins with more than one
 * location. The outer component reads the store and deals with loading and failure; the inner one
 * chooses between two layouts. The horizontal layout places its cards at pixel positions from
 * `layOutDiagram` and draws the lines as SVG paths, while the vertical one leaves both to CSS. The
 * two share the zone buttons, which show a status and open the zone's page.
 */
import { memo, useMemo, useState } from 'react';
import { selectIsBrandAdmin, selectUser } from '../../core/auth/authSelectors';
import type { LabelPreferences } from '../../core/auth/authTypes';
import { useLabelPreferences } from '../../core/labels';
import {
  selectLocationsCount,
  selectLocationsStatus,
  selectLocationsWithZones,
} from '../../core/locations/locationsSelectors';
import type { Location } from '../../core/locations/locationTypes';
import { openAppPage } from '../../core/pages/openPage';
import { zonePath } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';
import type { Zone } from '../../core/zones/zoneTypes';
import { Chip } from '../../kit/chips/Chip';
import { StoreOutlineIcon } from '../../kit/icons/navigationIcons';
import { CompanyIcon } from '../../kit/icons/packageIcons';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { LocationsLoadError } from '../locationsList/LocationsEmptyState';
import { LocationsSkeleton } from '../locationsList/LocationsSkeleton';
import { StatusDot } from '../zoneView/StatusDot';
import { getZoneStatus } from '../zoneView/zoneStatus';
import { CARD_WIDTH, layOutDiagram } from './diagramShape';
import './NetworkDiagram.css';

/** With more locations, the vertical layout is the default. */
const MAX_HORIZONTAL = 12;

type DiagramLayout = 'horizontal' | 'vertical';

/** A diagram of an account's locations and zones. Renders nothing for a single location. */
export const NetworkDiagramAction = memo(function NetworkDiagramAction() {
  const { locationLabelPlural } = useLabelPreferences();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const count = useAppSelector(selectLocationsCount);
  const all = useAppSelector(selectLocationsWithZones);
  // Default locations are not drawn. The memo keeps the same array until the store's list changes.
  const locations = useMemo(() => all.filter(({ is_default }) => !is_default), [all]);
  const status = useAppSelector(selectLocationsStatus);
  // Loading and failure come before the check of the count, so these two states are shown to users
  // who would otherwise get nothing.
  if (status === 'waiting') return <LocationsSkeleton viewMode="list" />;
  if (status === 'failed') return <LocationsLoadError />;
  if (!isBrandAdmin || count <= 1) return null;
  return (
    <NetworkDiagram
      locations={locations}
      totalLocationsCount={count}
      locationLabelPlural={locationLabelPlural}
    />
  );
});

type NetworkDiagramProps = {
  locations: readonly Location[];
  totalLocationsCount: number;
  locationLabelPlural: string;
};

function NetworkDiagram({ locations, totalLocationsCount, locationLabelPlural }: NetworkDiagramProps) {
  const { t } = useLabelPreferences();
  // Undefined until the user presses a chip. After that the choice wins over the width of the
  // window and the number of locations, for as long as this component stays mounted.
  const [chosen, setChosen] = useState<DiagramLayout>();
  const isPhone = useIsMobile();
  // On a wide screen 12 locations still give the horizontal layout and 13 the vertical one.
  // Locations that are not drawn do not count here.
  const layout = chosen ?? (isPhone || locations.length > MAX_HORIZONTAL ? 'vertical' : 'horizontal');
  const Layout = layout === 'vertical' ? DownLayout : AcrossLayout;
  // Compares with the layout in use and not with `chosen`, so the default is marked as pressed,
  // too.
  const chip = (value: DiagramLayout, label: string) => (
    <Chip
      size="tiny"
      text={t(label)}
      active={value === layout}
      ariaPressed={value === layout}
      onClick={() => setChosen(value)}
    />
  );
  return (
    <>
      <div className="diagram-head">
        <span>
          {t('Company admin hierarchy across {{count}} {{locations}}.', {
            count: totalLocationsCount,
            locations: locationLabelPlural,
          })}
        </span>
        {chip('horizontal', 'Horizontal')}
        {chip('vertical', 'Vertical')}
      </div>
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- the arrow keys scroll it */}
      <div className="diagram-view" role="region" aria-label={t('Structure Diagram')} tabIndex={0}>
        <Layout locations={locations} />
      </div>
    </>
  );
}

type LayoutProps = { locations: readonly Location[] };

function AcrossLayout({ locations }: LayoutProps) {
  const { t } = useLabelPreferences();
  // The SVG fills a box of exactly this width and height and has no view box, so one unit of a
  // path is one pixel and the lines meet the cards. `lefts` has the order of `locations`, which is
  // why both are read with the same index.
  const { width, height, companyLeft, lefts, solid, dashed } = layOutDiagram(locations);
  return (
    <div className="diagram is-across" style={{ width, height }}>
      <svg width="100%" height="100%" aria-hidden>
        <path className="diagram-solid" d={solid} />
        <path className="diagram-dashed" d={dashed} />
      </svg>
      <span
        className="diagram-node is-company"
        style={{ left: companyLeft + CARD_WIDTH / 2, minWidth: CARD_WIDTH }}
      >
        <CompanyIcon size={18} />
        <span>{t('Company Admin')}</span>
      </span>
      {locations.map((location, at) => (
        <div key={location._id}>
          <span className="diagram-node" style={{ left: lefts[at], width: CARD_WIDTH }}>
            <span title={location.location_name}>{location.location_name}</span>
          </span>
          <ZoneButtons zones={location.zones} style={{ left: lefts[at], width: CARD_WIDTH }} />
        </div>
      ))}
    </div>
  );
}

/** Fits the width of the page. The lines are drawn in CSS. */
function DownLayout({ locations }: LayoutProps) {
  const { t } = useLabelPreferences();
  return (
    <div className="diagram is-down">
      <span className="diagram-node is-company">
        <CompanyIcon size={18} />
        <span>{t('Company Admin')}</span>
      </span>
      <div className="diagram-rows">
        {locations.map(location => (
          <div key={location._id} className="diagram-row">
            <span className="diagram-node">
              <StoreOutlineIcon size={18} />
              <span title={location.location_name}>{location.location_name}</span>
            </span>
            <ZoneButtons zones={location.zones} />
          </div>
        ))}
      </div>
    </div>
  );
}

/**
 * The horizontal layout passes a position and a width; the vertical one passes no style and lets
 * the page's flow place the zones.
 */
type ZoneButtonsProps = { zones: readonly Zone[]; style?: { left?: number; width: number } };

function ZoneButtons({ zones, style }: ZoneButtonsProps) {
  const { t } = useLabelPreferences();
  return (
    <div className="diagram-zones" style={style}>
      {zones.length === 0 && <span className="diagram-no-zones">{t('No zones')}</span>}
      {zones.map(zone => (
        <ZoneButton key={zone.id} zone={zone} />
      ))}
    </div>
  );
}

/**
 * The user's words for labels go into the path, so the address depends on them as well as on the
 * zone's id.
 */
const openZonePageInNewWindow = (zoneId: string, words: LabelPreferences | undefined) =>
  openAppPage(zonePath(words, zoneId));

/**
 * Memoized, so when the diagram renders again, a button whose zone object is unchanged is skipped
 * unless something it reads from the store has changed.
 */
const ZoneButton = memo(function ZoneButton({ zone }: { zone: Zone }) {
  const { t } = useLabelPreferences();
  // Without a signed-in user this is undefined, which the helper for opening the page accepts.
  const words = useAppSelector(selectUser)?.labelPreferences;
  // The status serves twice: it selects the dot, and it is the key of the translated text beside
  // it.
  const status = getZoneStatus(zone);
  return (
    <button
      type="button"
      className="diagram-zone"
      title={t('Manage zone', { zone: zone.name })}
      onClick={() => openZonePageInNewWindow(zone.id, words)}
    >
      <span className="diagram-zone-name">{zone.name}</span>
      <span className="diagram-status">
        <StatusDot status={status} />
        {t(status)}
      </span>
    </button>
  );
});

import { memo, useCallback, useDeferredValue, useState } from 'react';
import {
  selectFilteredLocations,
  selectLocationPaymentStatus,
  selectLocationsStatus,
} from '../../core/locations/locationsSelectors';
import type { Location } from '../../core/locations/locationTypes';
import { useAppSelector } from '../../core/store/hooks';
import { toggled } from '../../kit/lists/toggled';
import { useOrderOnHover } from '../../kit/lists/useOrderOnHover';
import { useZonesRemotePolling } from '../../playback/zoneRemote/useZonesRemotePolling';
import { LocationGridCard } from './LocationGridCard';
import { LocationRow } from './LocationRow';
import { LocationsEmptyState, LocationsLoadError } from './LocationsEmptyState';
import { LocationsSkeleton } from './LocationsSkeleton';
import { NearView } from './NearView';
import './LocationsContent.css';

/** Number of rows that are expanded at first. */
const FIRST_EXPANDED = 5;
/** Lists of up to this many locations are rendered completely, so that the browser's own search finds everything. */
const MAX_SHORT_LIST = 20;
/** The first frame contains only this many locations. `NearView` renders the others. */
const FIRST_RENDERED = 2;

/**
 * Whenever a card renders, the browser computes the layout of its whole grid again, so each grid has only this many
 * cards. 12 fill complete rows of two, three or four.
 */
const GRID_SIZE = 12;

type LocationsContentProps = { viewMode?: 'list' | 'grid' };

/** The locations that pass the filters, with their zones. */
export const LocationsContent = memo(function LocationsContent({ viewMode = 'list' }: LocationsContentProps) {
  useZonesRemotePolling(true);
  const sortedBy = useAppSelector(({ locations }) => `${locations.orderBy} ${locations.orderDirection}`);
  const { items: all, hoverProps } = useOrderOnHover(useAppSelector(selectFilteredLocations), sortedBy);
  // Deferred: the first cards appear before hundreds of placeholders below them are rendered.
  const locations = all.slice(0, Math.max(GRID_SIZE, useDeferredValue(all.length)));
  const status = useAppSelector(selectLocationsStatus);
  const paymentStatus = useAppSelector(selectLocationPaymentStatus);
  const { openIds, toggle } = useOpenRows(all);
  const [selectedZoneIds, setSelectedZoneIds] = useState<Record<string, readonly string[]>>({});
  const setSelection = useCallback(
    (locationId: string, zoneIds: readonly string[]) =>
      setSelectedZoneIds(all => ({ ...all, [locationId]: zoneIds })),
    [],
  );

  if (status === 'waiting') return <LocationsSkeleton viewMode={viewMode} />;
  if (status === 'failed') return <LocationsLoadError />;
  if (locations.length === 0) return <LocationsEmptyState />;
  const isShortList = all.length <= MAX_SHORT_LIST;
  if (viewMode === 'grid') {
    return Array.from({ length: Math.ceil(locations.length / GRID_SIZE) }, (_, grid) => (
      <div key={grid} className="locations-grid" {...hoverProps}>
        {locations.slice(grid * GRID_SIZE, (grid + 1) * GRID_SIZE).map((location, at) => (
          <NearView
            key={location._id}
            isShortList={isShortList}
            isFirst={grid === 0 && at < FIRST_RENDERED}
            height={estimateCardHeight(location)}
          >
            <LocationGridCard location={location} paymentStatus={paymentStatus[location.email]} />
          </NearView>
        ))}
      </div>
    ));
  }
  return (
    <div className="locations-list" {...hoverProps}>
      {locations.map((location, at) => {
        const id = location._id;
        return (
          <NearView key={id} isShortList={isShortList} isFirst={at < FIRST_RENDERED} height={ROW_HEIGHT}>
            <LocationRow
              location={location}
              paymentStatus={paymentStatus[location.email]}
              isExpanded={openIds.includes(id)}
              onToggle={toggle}
              selectedZoneIds={selectedZoneIds[id] ?? NONE}
              onSelectionChange={setSelection}
            />
          </NearView>
        );
      })}
    </div>
  );
});

const NONE: readonly string[] = [];

const ROW_HEIGHT = 77;
/**
 * In pixels, as in the styles: 125 for the card without its zones, and 93 per zone, but at most 280 for all zones. With
 * a wrong height, the cards below would move when this one is rendered.
 */
const estimateCardHeight = ({ zones }: Location) => 125 + Math.min(280, Math.max(1, zones.length) * 93);

/** Expands the first rows whenever the number of locations has changed and none of them is expanded. */
function useOpenRows(locations: readonly Location[]) {
  const [openIds, setOpenIds] = useState<readonly string[]>([]);
  const [knownCount, setKnownCount] = useState(0);
  if (locations.length !== knownCount) {
    setKnownCount(locations.length);
    if (!locations.some(({ _id }) => openIds.includes(_id))) {
      setOpenIds([...openIds, ...locations.slice(0, FIRST_EXPANDED).map(({ _id }) => _id)]);
    }
  }
  const toggle = useCallback((id: string) => setOpenIds(ids => toggled(ids, id)), []);
  return { openIds, toggle };
}

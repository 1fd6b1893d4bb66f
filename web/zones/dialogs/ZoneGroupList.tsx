/*
 * Flattens groups of zones into one list of rows, headings included, and gives it to a virtual
 * list. What a zone looks like is left to the caller's `renderZone`.
 */
import type { ReactNode } from 'react';
import type { Zone } from '../../core/zones/zoneTypes';
import { VirtualList } from '../../kit/lists/VirtualList';
import type { ZoneGroup } from './zoneGroups';
import './ZoneGroupList.css';

/**
 * Applies to headings as well as zones, and the list's total height is calculated from it.
 */
const ROW_HEIGHT = 44;

type ZoneGroupListProps = {
  groups: readonly ZoneGroup[];
  hasHeadings?: boolean;
  renderZone: (zone: Zone, locationName: string | undefined) => ReactNode;
};

/** Zones under their locations. Only the list scrolls, so that the rest of the dialog stays visible. */
export function ZoneGroupList({ groups, hasHeadings = true, renderZone }: ZoneGroupListProps) {
  // The prefix keeps a heading's key apart from the zone ids.
  const rows = groups.flatMap(({ key, locationName, zones }) => {
    const heading = hasHeadings && locationName;
    const members = zones.map(zone => ({ key: zone.id, content: () => renderZone(zone, locationName) }));
    if (!heading) return members;
    return [{ key: `location ${key}`, content: () => <h2 title={heading}>{heading}</h2> }, ...members];
  });
  // Three rows take 132px. Twenty would take 880px, but in a window 800px high they get 420px and
  // scroll; the limit never falls below four rows, 176px.
  return (
    <VirtualList
      className="zone-group-list"
      items={rows}
      itemHeight={ROW_HEIGHT}
      height={`min(${rows.length * ROW_HEIGHT}px, max(${4 * ROW_HEIGHT}px, 100dvh - 380px))`}
      getKey={({ key }) => key}
      renderItem={({ content }) => content()}
    />
  );
}

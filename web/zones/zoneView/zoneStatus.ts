import type { Zone } from '../../core/zones/zoneTypes';

/** Each status is also a text key of the namespace "locations". */
export type ZoneStatus = 'issues' | 'streaming' | 'offline';

export const getZoneStatus = ({
  isZoneNewlyInactive,
  isStreaming,
}: Pick<Zone, 'isZoneNewlyInactive' | 'isStreaming'>): ZoneStatus =>
  isZoneNewlyInactive ? 'issues' : isStreaming ? 'streaming' : 'offline';

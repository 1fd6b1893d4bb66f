import type { Zone } from '../../core/zones/zoneTypes';

/** Each is also the key of its word among the texts of locations. */
export type ZoneStatus = 'issues' | 'streaming' | 'offline';

export const getZoneStatus = ({
  isZoneNewlyInactive,
  isStreaming,
}: Pick<Zone, 'isZoneNewlyInactive' | 'isStreaming'>): ZoneStatus =>
  isZoneNewlyInactive ? 'issues' : isStreaming ? 'streaming' : 'offline';

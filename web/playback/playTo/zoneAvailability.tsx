import { useMemo } from 'react';
import { useLabelPreferences } from '../../core/labels';
import { useAppSelector } from '../../core/store/hooks';
import { selectAuthorizedZoneIdsByObject, selectZones } from '../../core/zones/zonesSelectors';
import type { AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';
import { CheckCircleIcon } from '../../kit/icons/actionIcons';
import { NoticeIcon } from '../../kit/icons/signIcons';
import './zoneAvailability.css';

export type ZoneAvailability = {
  isAllZones: boolean;
  count: number;
  total: number;
  /** The zones that may not play the item. */
  missingZones: Zone[];
  loading: boolean;
};

const NO_ZONES: Zone[] = [];

/** Compares only the ids: zone objects change with every track that a zone plays, and all cards would render again. */
const areSameZones = (some: Zone[], others: Zone[]) =>
  some === others || (some.length === others.length && some.every(({ id }, at) => id === others[at]?.id));

/** In how many of the account's zones an item may play. */
export function useZoneAvailability(
  objectId: string | undefined,
  type: AuthorizedMediaType,
  enabled = true,
): ZoneAvailability {
  const zones = useAppSelector(state => (enabled ? selectZones(state) : NO_ZONES), areSameZones);
  const loading = useAppSelector(state => enabled && state.zones.loading);
  const allowedIds = useAppSelector(state =>
    enabled && objectId
      ? selectAuthorizedZoneIdsByObject(state).authorizedZoneIdsByObject[type].get(objectId)
      : undefined,
  );
  return useMemo(() => {
    const total = zones.length;
    const count = allowedIds?.size ?? 0;
    const missingZones = objectId ? zones.filter(({ id }) => !allowedIds?.has(id)) : NO_ZONES;
    return { isAllZones: total > 0 && count === total, count, total, missingZones, loading };
  }, [zones, allowedIds, objectId, loading]);
}

type ZoneAvailabilityChipProps = Pick<ZoneAvailability, 'isAllZones' | 'count' | 'total'> & {
  onClick?: () => void;
};

export function ZoneAvailabilityChip({ isAllZones, count, total, onClick }: ZoneAvailabilityChipProps) {
  const { tLabel } = useLabelPreferences();
  const Element = onClick ? 'button' : 'span';
  const Icon = isAllZones ? CheckCircleIcon : NoticeIcon;
  const state = isAllZones ? 'all' : 'partial';
  return (
    <Element
      type={onClick && 'button'}
      className={`header-zone-chip header-zone-chip--${state} ${onClick ? 'header-zone-chip--button' : ''}`}
      onClick={onClick}
    >
      <Icon size={13} />
      {tLabel(isAllZones ? 'Available in all zones' : 'Available in', { ns: 'zones', allowed: count, total })}
    </Element>
  );
}

/*
 * Draws one location as a card, with its name, state and billing chips on top, a contact line with
 * the zone count below, then its zones and a button that adds one. The zones come from the
 * `location` prop, while the active state is read from the store, so the two can cover different
 * sets of zones. Being offline locks the add button and gives its tooltip the reason. The card is
 * memoized, so it renders again when its props change or one of its hooks reports a change.
 */
import { memo } from 'react';
import { useLabelPreferences } from '../../core/labels';
import { selectLocationsWithZones } from '../../core/locations/locationsSelectors';
import type { Location, PaymentStatus } from '../../core/locations/locationTypes';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import { lockedBy } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { StoreOutlineIcon } from '../../kit/icons/navigationIcons';
import { useOrderOnHover } from '../../kit/lists/useOrderOnHover';
import { CountBadge } from '../../media/CountBadge';
import { useOfflineReason } from '../useOfflineReason';
import { useAddZone } from '../newZone/useAddZone';
import { StatusDot } from '../zoneView/StatusDot';
import { formatAddress } from './formatAddress';
import { LocationBillingChip } from './LocationBillingChip';
import { LocationMenuButton } from './LocationMenuButton';
import { ZoneGridItem } from './ZoneGridItem';
import './LocationGridCard.css';

/**
 * The parent looks the status up by the email of the location, so it is undefined where that email
 * has no entry.
 */
type LocationGridCardProps = { location: Location; paymentStatus?: PaymentStatus };

export const LocationGridCard = memo(function LocationGridCard({
  location,
  paymentStatus,
}: LocationGridCardProps) {
  const { t, tLabel } = useLabelPreferences();
  const lockReason = useOfflineReason();
  const { askAtOnce } = useAddZone(location._id);
  const { location_name, email } = location;
  // The order holds while the pointer is over the element that gets `hoverProps`, so that a status
  // change does not move a zone away from under it. The badge and the empty text use this list
  // too: if a filter hides one of two zones, the badge gets 1.
  const { items: zones, hoverProps } = useOrderOnHover(location.zones);
  // `location.zones` may lack the zone that plays, because of a filter.
  const isActive = useAppSelector(state =>
    selectLocationsWithZones(state)
      .find(({ _id }) => _id === location._id)
      ?.zones.some(({ isStreaming }) => isStreaming),
  );
  // `isActive` is undefined if the store no longer has the location, which counts as inactive. The
  // contact line uses `||`, so that an empty email also gives way to the address.
  return (
    <article className="location-card">
      <header>
        <span className="location-card-badge">
          <StoreOutlineIcon size={18} />
        </span>
        <h2 title={location_name}>{location_name}</h2>
        <LocationBillingChip paymentStatus={paymentStatus} size="compact" only="cancelled" />
        <span className="location-card-state">
          <StatusDot status={isActive ? 'streaming' : 'inactive'} />
          {t(isActive ? 'Active' : 'Inactive')}
        </span>
        <LocationBillingChip paymentStatus={paymentStatus} size="compact" only="payment-due" />
        <LocationMenuButton location={location} />
      </header>
      <div className="location-card-contact">
        <span>{email || formatAddress(location)}</span>
        <CountBadge count={zones.length} labelType="zone" />
      </div>
      <div className="location-card-zones" {...hoverProps}>
        {zones.map(zone => (
          <ZoneGridItem key={zone.id} zone={zone} />
        ))}
        {zones.length === 0 && <p>{tLabel('No zones yet')}</p>}
      </div>
      <footer id={ANCHORS.tourAddZoneLocation}>
        <Tooltip title={lockReason}>
          <button type="button" onClick={askAtOnce} {...lockedBy(lockReason)}>
            <PlusIcon size={16} />
            {tLabel('Add zone')}
          </button>
        </Tooltip>
      </footer>
    </article>
  );
});

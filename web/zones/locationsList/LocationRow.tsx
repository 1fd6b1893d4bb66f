/*
 * Shows a location as a row: a header with the toggle, the billing chip, the add button and the
 * menu, and below it the zones with their batch actions. Expansion and selection are held by the
 * parent, and the row reports changes to it together with the `_id` of the location. Collapsing
 * the row removes its body but not the selection, which is therefore back when the row is expanded
 * again.
 */
import { memo } from 'react';
import { useLabelPreferences } from '../../core/labels';
import type { Location, PaymentStatus } from '../../core/locations/locationTypes';
import { ANCHORS } from '../../core/pages/anchors';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { toggled } from '../../kit/lists/toggled';
import { useOrderOnHover } from '../../kit/lists/useOrderOnHover';
import { CountBadge } from '../../media/CountBadge';
import { useOfflineReason } from '../useOfflineReason';
import { useAddZone } from '../newZone/useAddZone';
import { BatchZoneActions } from './BatchZoneActions';
import { LocationBillingChip } from './LocationBillingChip';
import { LocationMenuButton } from './LocationMenuButton';
import { ZoneCard } from './ZoneCard';
import { formatAddress } from './formatAddress';
import './LocationRow.css';

type LocationRowProps = LocationHeaderProps & {
  selectedZoneIds: readonly string[];
  /**
   * Takes the location id, as `onToggle` does, so that the parent can give the same function to
   * all rows. A new closure per row would make `memo` useless, because the props would differ on
   * each render.
   */
  onSelectionChange: (locationId: string, zoneIds: readonly string[]) => void;
};

/** A location in the list, with its zones while it is expanded. */
export const LocationRow = memo(function LocationRow({
  selectedZoneIds,
  onSelectionChange,
  ...head
}: LocationRowProps) {
  return (
    <section className="location-row">
      <LocationHeader {...head} />
      {head.isExpanded && (
        <LocationBody
          location={head.location}
          selectedZoneIds={selectedZoneIds}
          onSelectionChange={onSelectionChange}
        />
      )}
    </section>
  );
});

type LocationHeaderProps = {
  location: Location;
  isExpanded: boolean;
  /**
   * Not optional, so a caller that forgets it gets a type error, but undefined is a valid value.
   */
  paymentStatus: PaymentStatus | undefined;
  onToggle: (locationId: string) => void;
};

/**
 * The toggle and the actions are siblings, because a button may not contain other buttons, and so
 * that a click on an action does not toggle the row. Email and address are each left out if empty.
 */
function LocationHeader({ location, isExpanded, paymentStatus, onToggle }: LocationHeaderProps) {
  const { tLabel } = useLabelPreferences();
  const lockReason = useOfflineReason();
  // `askWithLevel` is wrapped in an arrow function below, so that nothing the button passes to its
  // handler is taken for an argument. `isBusy` shows the button as loading.
  const { askWithLevel, isBusy } = useAddZone(location._id);
  const address = formatAddress(location);
  return (
    <header className="location-row-head">
      <button
        type="button"
        className="location-row-toggle"
        aria-expanded={isExpanded}
        onClick={() => onToggle(location._id)}
      >
        <CaretDownIcon />
        <span className="location-row-texts">
          <span className="location-row-title">
            <strong title={location.location_name}>{location.location_name}</strong>
            <CountBadge size="compact" count={location.zones.length} labelType="zone" />
          </span>
          {location.email && <span>{location.email}</span>}
          {address && <span>{address}</span>}
        </span>
      </button>
      <div className="location-row-actions">
        <LocationBillingChip paymentStatus={paymentStatus} />
        <span id={ANCHORS.tourAddZoneLocation}>
          <BaseButton
            size="small"
            icon={<PlusIcon />}
            title={tLabel('Add zone')}
            loading={isBusy}
            lockReason={lockReason}
            onClick={() => askWithLevel()}
          />
        </span>
        <LocationMenuButton location={location} />
      </div>
    </header>
  );
}

type LocationBodyProps = Pick<LocationRowProps, 'location' | 'selectedZoneIds' | 'onSelectionChange'>;

function LocationBody({ location, selectedZoneIds, onSelectionChange }: LocationBodyProps) {
  const { items: zones, hoverProps } = useOrderOnHover(location.zones);
  const select = (zoneIds: readonly string[]) => onSelectionChange(location._id, zoneIds);
  // A selected zone may be hidden by a filter or deleted.
  const shownIds = zones.map(({ id }) => id).filter(id => selectedZoneIds.includes(id));
  // Starts from the shown ids and not from the stored ones, so the first change drops hidden zones
  // from the selection. With Bar and Pool selected and Pool hidden, a click on Lobby stores Bar
  // and Lobby. Until such a change, Pool stays stored and is selected again once the filter is
  // gone.
  const toggle = (id: string) => select(toggled(shownIds, id));
  return (
    <div className="location-row-body" {...hoverProps}>
      <BatchZoneActions
        locationId={location._id}
        zones={zones}
        selectedZoneIds={shownIds}
        onSelectionChange={select}
      />
      {zones.map(zone => (
        <ZoneCard
          key={zone.id}
          zone={zone}
          isSelected={shownIds.includes(zone.id)}
          onSelectionChange={toggle}
        />
      ))}
    </div>
  );
}

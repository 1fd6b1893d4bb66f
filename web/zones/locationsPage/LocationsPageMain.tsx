import { memo } from 'react';
import { selectUser } from '../../core/auth/authSelectors';
import { ANCHORS } from '../../core/anchors';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { uiActions } from '../../core/ui/uiActions';
import { WhiteButton } from '../../kit/base/buttons/BaseButton';
import { PlusIcon } from '../../kit/base/icons/actionIcons';
import { SectionHeader } from '../../kit/base/pageParts/SectionHeader';
import { capitalize } from '../../kit/base/screen/text';
import { CountBadge } from '../../kit/media/CountBadge';
import { LocationsContent } from '../locationsList/LocationsContent';
import { LocationsFilters } from './LocationsFilters';
import type { LocationsSection } from './locationsSection';
import type { LocationsViewMode } from './useLocationsPage';

type LocationsPageMainProps = Counts & {
  showNetworkTab: boolean;
  mainSection: LocationsSection;
  viewMode: LocationsViewMode;
  onViewModeChange: (mode: LocationsViewMode) => void;
};

export function LocationsPageMain({
  showNetworkTab,
  mainSection,
  viewMode,
  onViewModeChange,
  ...counts
}: LocationsPageMainProps) {
  if (mainSection === 'invitations' && showNetworkTab) return null;
  if (mainSection === 'diagram') return null;
  return (
    <>
      <LocationsListSectionHeader {...counts} />
      <LocationsFilters viewMode={viewMode} onViewModeChange={onViewModeChange} />
      <LocationsContent viewMode={viewMode} />
    </>
  );
}

type Counts = { totalLocationsCount: number; totalZonesCount: number };

const LocationsListSectionHeader = memo(function LocationsListSectionHeader({
  totalLocationsCount,
  totalZonesCount,
}: Counts) {
  const { locationLabelPlural } = useLabelPreferences();
  return (
    <SectionHeader
      title={capitalize(locationLabelPlural)}
      chipPlacement="inline"
      chip={
        <>
          {totalLocationsCount > 0 && <CountBadge count={totalLocationsCount} labelType="location" />}
          {totalZonesCount > 0 && <CountBadge count={totalZonesCount} labelType="zone" />}
        </>
      }
      farEnd={<AddLocationToolbarButton />}
    />
  );
});

/** Location admins look after what is there. */
export function AddLocationToolbarButton() {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const user = useAppSelector(selectUser);
  if (!user?.isBrandAdmin && user?.role !== 'brand-admin' && user?.role !== 'location') return null;
  return (
    <span id={ANCHORS.tourAddLocationButton}>
      <WhiteButton
        size="small"
        icon={<PlusIcon />}
        title={t('New')}
        onClick={() => dispatch(uiActions.openLocationOptionsModal())}
      />
    </span>
  );
}

/*
 * Renders the body of the locations page for a section that the caller has already chosen: the
 * pending invitations, the network diagram, or the list under its header and filters. The view
 * mode goes to the filters, which can change it, and to the content, which is drawn by it. The
 * totals pass through as `counts` to the header of the list.
 */
import { memo } from 'react';
import { useLabelPreferences } from '../../core/labels';
import { SectionHeader } from '../../kit/pageParts/SectionHeader';
import { capitalize } from '../../kit/screen/text';
import { CountBadge } from '../../media/CountBadge';
import { LocationsContent } from '../locationsList/LocationsContent';
import { NetworkDiagramAction } from '../diagram/NetworkDiagram';
import { PendingInvitations } from '../invitations/PendingInvitations';
import { AddLocationToolbarButton } from './AddLocationToolbarButton';
import { GlobalLocationsActions } from './GlobalLocationsActions';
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
  // Without `showNetworkTab`, the section 'invitations' isn't caught here and falls through to the
  // list at the end.
  if (mainSection === 'invitations' && showNetworkTab) return <PendingInvitations />;
  if (mainSection === 'diagram') {
    return (
      <>
        <LocationsDiagramSectionHeader />
        <NetworkDiagramAction />
      </>
    );
  }
  return (
    <>
      <LocationsListSectionHeader {...counts} />
      <LocationsFilters viewMode={viewMode} onViewModeChange={onViewModeChange} />
      <LocationsContent viewMode={viewMode} />
    </>
  );
}

/**
 * Shared by the page props and the header of the list, so that the rest object `counts` fits the
 * header. A prop added to the page but not destructured there would end up in `counts` as well.
 */
type Counts = { totalLocationsCount: number; totalZonesCount: number };

/**
 * `memo` compares two plain numbers here, so switching the view mode renders the page again but
 * not this header.
 */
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
      farEnd={
        <>
          <GlobalLocationsActions />
          <AddLocationToolbarButton />
        </>
      }
    />
  );
});

function LocationsDiagramSectionHeader() {
  const { t } = useLabelPreferences();
  return <SectionHeader title={t('Structure Diagram')} />;
}

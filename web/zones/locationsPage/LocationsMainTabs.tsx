/*
 * Builds the menu that switches the locations page between its sections. It holds no state: the
 * current section comes in as `value`, a choice goes out through `onChange`, and the count and the
 * flags from the caller decide which entries are listed and which of them get a lock reason.
 */
import { useLabelPreferences } from '../../core/labels';
import { SectionMenu, type Section } from '../../kit/pageParts/SectionMenu';
import { capitalize } from '../../kit/screen/text';
import type { LocationsSection } from './locationsSection';

export type LocationsMainTabsProps = {
  value: LocationsSection;
  onChange: (section: LocationsSection) => void;
  pendingCount: number;
  showDiagramTab: boolean;
  diagramAvailable: boolean;
};

export function LocationsMainTabs({
  value,
  onChange,
  pendingCount,
  showDiagramTab,
  diagramAvailable,
}: LocationsMainTabsProps) {
  const { t, tLocationLabel, locationLabelPlural } = useLabelPreferences();
  // With a count of 0 this is `false`, which React renders as nothing; a bare `pendingCount &&`
  // would print the 0.
  const badge = pendingCount > 0 && (
    <span className="locations-tab-badge" role="img" aria-label={`${pendingCount} ${t('pending')}`}>
      {pendingCount}
    </span>
  );
  const sections: Section<LocationsSection>[] = [
    { key: 'locations', label: capitalize(locationLabelPlural) },
    {
      key: 'invitations',
      label: t('Invitations'),
      lockReason: pendingCount === 0 ? t('No pending invitations') : undefined,
      badge,
    },
  ];
  if (showDiagramTab) {
    sections.push({
      key: 'diagram',
      label: t('Structure Diagram'),
      lockReason: diagramAvailable ? undefined : tLocationLabel('Available with two or more locations'),
    });
  }
  return <SectionMenu sections={sections} value={value} onChange={onChange} />;
}

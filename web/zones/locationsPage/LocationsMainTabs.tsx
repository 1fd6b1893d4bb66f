import type { KeyboardEvent, ReactNode } from 'react';
import { useLabelPreferences } from '../../core/labels';
import { capitalize } from '../../kit/base/screen/text';
import type { LocationsSection } from './locationsSection';

export type LocationsMainTabsProps = {
  value: LocationsSection;
  onChange: (section: LocationsSection) => void;
  pendingCount: number;
  showDiagramTab: boolean;
  diagramAvailable: boolean;
};

type Tab = { section: LocationsSection; name: string; isEnabled: boolean; badge?: ReactNode };

export function LocationsMainTabs({
  value,
  onChange,
  pendingCount,
  showDiagramTab,
  diagramAvailable,
}: LocationsMainTabsProps) {
  const { t, locationLabelPlural } = useLabelPreferences();
  const badge = pendingCount > 0 && (
    <span className="locations-tab-badge" role="img" aria-label={`${pendingCount} ${t('pending')}`}>
      {pendingCount}
    </span>
  );
  const tabs: Tab[] = [
    { section: 'locations', name: capitalize(locationLabelPlural), isEnabled: true },
    { section: 'invitations', name: t('Invitations'), isEnabled: pendingCount > 0, badge },
  ];
  if (showDiagramTab) {
    tabs.push({ section: 'diagram', name: t('Structure Diagram'), isEnabled: diagramAvailable });
  }
  return (
    <div
      className="locations-tabs"
      role="tablist"
      tabIndex={-1}
      aria-label={tabs.map(({ name }) => name).join(', ')}
      onKeyDown={moveFocus}
    >
      {tabs.map(({ section, name, isEnabled, badge: mark }) => (
        <button
          key={section}
          type="button"
          role="tab"
          aria-selected={section === value}
          aria-disabled={!isEnabled}
          tabIndex={section === value ? 0 : -1}
          onClick={isEnabled ? () => onChange(section) : undefined}
        >
          {name}
          {mark}
        </button>
      ))}
    </div>
  );
}

const STEPS: Record<string, 'nextElementSibling' | 'previousElementSibling'> = {
  ArrowDown: 'nextElementSibling',
  ArrowRight: 'nextElementSibling',
  ArrowUp: 'previousElementSibling',
  ArrowLeft: 'previousElementSibling',
};

/** Tabs are one stop of the Tab key; the arrows lead from one to the next. */
function moveFocus(event: KeyboardEvent) {
  const step = STEPS[event.key];
  const next = step && document.activeElement?.[step];
  if (!(next instanceof HTMLElement)) return;
  event.preventDefault();
  next.focus();
}

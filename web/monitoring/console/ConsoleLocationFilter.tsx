/*
 * Lets the user narrow the console to one location. It reads the locations from the store, shows
 * nothing if there are fewer than two, and reports a choice through the callback. The selection
 * itself is held by the parent.
 */
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useAppSelector } from '../../core/store/hooks';
import { Select } from '../../kit/fields/Select';
import type { SelectedLocation } from './consoleCounts';

/**
 * `undefined` stands for all locations, both as the value shown and as the choice reported.
 */
type ConsoleLocationFilterProps = {
  selectedLocation: SelectedLocation;
  onLocationChange: (id: SelectedLocation) => void;
};

export function ConsoleLocationFilter({ selectedLocation, onLocationChange }: ConsoleLocationFilterProps) {
  const { t } = useTranslation('dashboard');
  const { locationPhraseOptions } = useLabelPreferences();
  const role = useAppSelector(state => selectUser(state)?.role);
  const locations = useAppSelector(state => state.locations.locations);
  if (locations.length < 2) return null;
  const options = locations.map(({ id, location_name }) => ({ value: id, label: location_name }));
  // A location admin sees the name as a plain heading and can't switch here.
  if (role === 'location-admin') {
    return <h3>{options.find(({ value }) => value === selectedLocation)?.label}</h3>;
  }
  const text = t('Filter by location', locationPhraseOptions);
  return (
    <Select
      className="console-filter"
      size="large"
      allowClear
      showSearch
      placeholder={text}
      aria-label={text}
      value={selectedLocation}
      options={options}
      onChange={(id: SelectedLocation) => onLocationChange(id)}
    />
  );
}

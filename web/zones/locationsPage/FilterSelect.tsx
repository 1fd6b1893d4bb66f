/*
 * Wraps the select of the kit as a filter with icons, a search and a button to clear it. Callers
 * work with plain strings where '' means no filter, and the component translates between that and
 * the undefined that the select uses for "nothing chosen".
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Select } from '../../kit/fields/Select';
import { description } from '../../kit/hints/description';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import './LocationsFilters.css';

/**
 * The icon appears twice: beside the label in the open list, and as the prefix of the field once
 * the option is chosen.
 */
type FilterOption = { value: string; label: string; icon: ReactNode; disabled?: boolean };

type FilterSelectProps = {
  placeholder: string;
  /** Empty when nothing is chosen. */
  value: string;
  options: FilterOption[];
  disabled?: boolean;
  /**
   * Gets '' when the user clears the field, never undefined.
   */
  onChange: (value: string) => void;
};

/**
 * The remaining props are handed to the select unchanged. At present that is only disabled.
 */
export function FilterSelect({ value, options, placeholder, onChange, ...props }: FilterSelectProps) {
  const { t } = useTranslation('errors');
  // Undefined for '' or for a value without an option. The field then has no prefix icon. An empty
  // value is also passed on as undefined, because the select would treat '' as a choice and hide
  // the placeholder.
  const chosen = options.find(option => option.value === value);
  return (
    <div className="locations-filter" data-room={placeholder}>
      <Select
        {...props}
        size="large"
        allowClear
        showSearch
        placeholder={placeholder}
        aria-label={placeholder}
        value={value || undefined}
        options={options}
        // Screen readers don't announce the selected option: Ant Design renders it outside of the input.
        {...description(chosen?.label)}
        prefix={chosen?.icon}
        optionRender={({ data: { icon, label } }) => (
          <span className="locations-filter-option">
            {icon}
            <span>{label}</span>
          </span>
        )}
        popupMatchSelectWidth={false}
        notFoundContent={
          <EmptyState
            icon={<SearchIcon size={40} />}
            title={t('No results found')}
            text={t('Try a different search')}
          />
        }
        onChange={(picked: string | undefined) => onChange(picked ?? '')}
      />
    </div>
  );
}

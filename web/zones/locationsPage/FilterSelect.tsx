import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Select } from '../../kit/fields/Select';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import './LocationsFilters.css';

type FilterOption = { value: string; label: string; icon: ReactNode; disabled?: boolean };

type FilterSelectProps = {
  placeholder: string;
  /** Empty when nothing is chosen. */
  value: string;
  options: FilterOption[];
  disabled?: boolean;
  onChange: (value: string) => void;
};

export function FilterSelect({ value, options, placeholder, onChange, ...props }: FilterSelectProps) {
  const { t } = useTranslation('errors');
  const draw = (chosen: unknown, label: ReactNode) => (
    <span className="locations-filter-option">
      {options.find(option => option.value === chosen)?.icon}
      <span>{label}</span>
    </span>
  );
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
        optionRender={option => draw(option.value, option.label)}
        labelRender={({ value: chosen, label }) => draw(chosen, label ?? String(chosen))}
        popupMatchSelectWidth={false}
        notFoundContent={
          <EmptyState
            icon={<SearchIcon size={40} />}
            title={t('No results found')}
            text={t('Try a different search')}
          />
        }
        onChange={(chosen: string | undefined) => onChange(chosen ?? '')}
      />
    </div>
  );
}

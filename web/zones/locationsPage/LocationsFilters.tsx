import { Input } from 'antd';
import { memo, useMemo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/anchors';
import { AppConfig, isStoreBuild } from '../../core/config';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { selectLocationPaymentStatus, selectLocationsCount } from '../../core/locations/locationsSelectors';
import { locationsActions } from '../../core/locations/locationsSlice';
import { Select } from '../../kit/base/fields/Select';
import { buildViewModeOptions, ViewModeSegmented } from '../../kit/base/fields/ViewModeSegmented';
import { GridViewIcon, ListViewIcon } from '../../kit/base/icons/mediaIcons';
import { SearchIcon } from '../../kit/base/icons/navigationIcons';
import { playingSourceIcon } from '../../kit/base/icons/sourceIcons';
import { EmptyState } from '../../kit/base/pageParts/EmptyState';
import { useIsFirstLoad } from '../locationsList/useIsFirstLoad';
import { StatusDot } from '../zoneView/StatusDot';
import { LocationsSortControl } from './LocationsSortControl';
import type { LocationsViewMode } from './useLocationsPage';
import './LocationsFilters.css';

type ViewProps = { viewMode: LocationsViewMode; onViewModeChange: (mode: LocationsViewMode) => void };

export const LocationsFilters = memo(function LocationsFilters(view: ViewProps) {
  const { t, tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const isFirstLoad = useIsFirstLoad();
  const count = useAppSelector(selectLocationsCount);
  const isEmpty = useAppSelector(({ locations }) => locations.locations.length === 0);
  const search = useAppSelector(({ locations }) => locations.search);
  const status = useAppSelector(({ locations }) => locations.status);
  const source = useAppSelector(({ locations }) => locations.source);
  const sources = useSourceOptions();
  if (!isFirstLoad && count === 0) return null;

  const disabled = isFirstLoad || isEmpty;
  const findText = tLabel('Find a zone or location');
  return (
    <div id={ANCHORS.tourLocationsFilters} className="locations-filters">
      <FilterSelect
        placeholder={t('Filter by status')}
        value={status}
        disabled={disabled}
        options={[
          { value: 'streaming', label: t('streaming'), icon: <StatusDot status="streaming" /> },
          { value: 'issues', label: t('issues'), icon: <StatusDot status="issues" /> },
          { value: 'offline', label: t('offline'), icon: <StatusDot status="offline" /> },
        ]}
        onChange={value => dispatch(locationsActions.setStatus(value))}
      />
      <FilterSelect
        placeholder={t('Filter by device')}
        value={source}
        disabled={disabled}
        options={sources}
        onChange={value => dispatch(locationsActions.setSource(value))}
      />
      {!isStoreBuild() && <SubscriptionFilter disabled={disabled} />}
      <Input
        className="locations-filters-search"
        size="large"
        allowClear
        prefix={<SearchIcon size={16} />}
        placeholder={findText}
        aria-label={findText}
        value={search}
        disabled={disabled}
        onChange={event => dispatch(locationsActions.setSearch(event.target.value))}
      />
      <LocationsSortControl disabled={disabled} />
      <LocationsViewControl {...view} disabled={disabled} />
    </div>
  );
});

function useSourceOptions() {
  const { t } = useTranslation('zones');
  return useMemo(
    () =>
      ['web', 'mobile', AppConfig.DESKTOP_TAG, 'sonos', 'devodoZu', 'dudezid', 'loxone'].map(value => ({
        value,
        label: t(value),
        icon: playingSourceIcon(value),
      })),
    [t],
  );
}

const PAYMENT_DUE = 'payment_due';

function SubscriptionFilter({ disabled }: { disabled: boolean }) {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const value = useAppSelector(({ locations }) => locations.paymentDue || locations.subscription);
  const isAnyDue = useAppSelector(
    state =>
      !state.locations.paymentStatusLoading &&
      Object.values(selectLocationPaymentStatus(state)).some(({ hasUnpaidInvoices }) => hasUnpaidInvoices),
  );
  const choose = (chosen: string) => {
    const isDue = chosen === PAYMENT_DUE;
    dispatch(locationsActions.setSubscription(isDue ? '' : chosen));
    dispatch(locationsActions.setPaymentDue(isDue ? chosen : ''));
  };
  return (
    <FilterSelect
      placeholder={t('Filter by subscription')}
      value={value}
      disabled={disabled}
      options={[
        { value: 'subscribed', label: t('Subscribed'), icon: <StatusDot status="subscribed" /> },
        {
          value: PAYMENT_DUE,
          label: t('Payment due'),
          icon: <StatusDot status="payment_due" />,
          disabled: !isAnyDue,
        },
        { value: 'unsubscribed', label: t('Unsubscribed'), icon: <StatusDot status="unsubscribed" /> },
      ]}
      onChange={choose}
    />
  );
}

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
    <Select
      {...props}
      className="locations-filter"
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
  );
}

function LocationsViewControl({ viewMode, onViewModeChange, disabled }: ViewProps & { disabled: boolean }) {
  const { t } = useTranslation('navbar');
  return (
    <ViewModeSegmented
      value={viewMode}
      onChange={onViewModeChange}
      disabled={disabled}
      options={buildViewModeOptions<LocationsViewMode>([
        { value: 'list', tooltip: t('LIST'), icon: <ListViewIcon /> },
        { value: 'grid', tooltip: t('GRID'), icon: <GridViewIcon /> },
      ])}
    />
  );
}

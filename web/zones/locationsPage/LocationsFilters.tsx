/*
 * Renders the bar above the locations with filters for status, device and subscription, a search
 * field, the sort control and the switch between list and grid. The filter values and the search
 * live in the locations slice: each control reads its value from there and dispatches an action on
 * a change. The view mode is the exception, as it comes in through props and goes back through a
 * callback. All controls share one disabled flag, which depends on the loading status.
 */
import { Input } from 'antd';
import { memo, useDeferredValue, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { AppConfig, isStoreBuild } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import {
  selectLocationPaymentStatus,
  selectLocationsCount,
  selectLocationsStatus,
} from '../../core/locations/locationsSelectors';
import { locationsActions } from '../../core/locations/locationsSlice';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { buildViewModeOptions, ViewModeSegmented } from '../../kit/fields/ViewModeSegmented';
import { GridViewIcon, ListViewIcon } from '../../kit/icons/mediaIcons';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { playingSourceIcon } from '../../kit/icons/sourceIcons';
import { StatusDot } from '../zoneView/StatusDot';
import { FilterSelect } from './FilterSelect';
import { LocationsSortControl } from './LocationsSortControl';
import type { LocationsViewMode } from './useLocationsPage';
import './LocationsFilters.css';

/**
 * The view mode belongs to the page, so it is passed through here to LocationsViewControl.
 */
type ViewProps = { viewMode: LocationsViewMode; onViewModeChange: (mode: LocationsViewMode) => void };

export const LocationsFilters = memo(function LocationsFilters(view: ViewProps) {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const status = useAppSelector(selectLocationsStatus);
  const count = useAppSelector(selectLocationsCount);
  // This and the source below are '' when the filter isn't set, which is also what FilterSelect
  // sends when it is cleared.
  const zoneStatus = useAppSelector(({ locations }) => locations.status);
  const source = useAppSelector(({ locations }) => locations.source);
  // Kept in a hook because the list is memoized, and hooks have to run before the early return
  // below.
  const sources = useSourceOptions();
  // Deferred: the locations are rendered first.
  const disabled = useDeferredValue(status !== 'filled');
  // An account without locations has nothing to filter. While the status is "waiting", a count of
  // 0 proves nothing yet, so the bar is drawn with its controls disabled instead of appearing
  // later.
  if (status !== 'waiting' && count === 0) return null;

  return (
    <div id={ANCHORS.tourLocationsFilters} className="locations-filters">
      <FilterSelect
        placeholder={t('Filter by status')}
        value={zoneStatus}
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
      <div className="locations-filters-end">
        <LocationsSearch disabled={disabled} />
        <LocationsSortControl disabled={disabled} />
        <LocationsViewControl {...view} disabled={disabled} />
      </div>
    </div>
  );
});

/** A component of its own, so that typing doesn't re-render the selects. */
function LocationsSearch({ disabled }: { disabled: boolean }) {
  const { tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  // The field is controlled by the store, so each typed character is dispatched and comes back as
  // the new value.
  const search = useAppSelector(({ locations }) => locations.search);
  // Its length also sets the basic width of the field, so that a longer translation gets more
  // room. The 23 characters of the English text give about 20.7ch plus 52px, the latter a fixed
  // share that doesn't depend on the text.
  const findText = tLabel('Find a zone or location');
  return (
    <Input
      className="locations-filters-search"
      size="large"
      allowClear
      prefix={<SearchIcon size={16} />}
      style={{ flexBasis: `calc(${findText.length * 0.9}ch + 52px)` }}
      placeholder={findText}
      aria-label={findText}
      value={search}
      disabled={disabled}
      onChange={event => dispatch(locationsActions.setSearch(event.target.value))}
    />
  );
}

/**
 * Each value serves as the filter value in the store, the translation key and the key of the icon.
 * The list is rebuilt only when the translation function changes, for instance with the language.
 */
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

/**
 * An option of the same select as the subscription states, but stored in a field of its own.
 */
const PAYMENT_DUE = 'payment_due';

function SubscriptionFilter({ disabled }: { disabled: boolean }) {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  // Two fields of the store feed one select. At most one is set by the code below, and paymentDue
  // would win if both were.
  const value = useAppSelector(({ locations }) => locations.paymentDue || locations.subscription);
  // False while the payment status is loading, and also if there are no entries, so the option
  // "Payment due" can be chosen only once an unpaid invoice is known.
  const isAnyDue = useAppSelector(
    state =>
      !state.locations.paymentStatusLoading &&
      Object.values(selectLocationPaymentStatus(state)).some(({ hasUnpaidInvoices }) => hasUnpaidInvoices),
  );
  // Sets one field and empties the other, so the two filters never add up. "payment_due" gives
  // subscription '' and paymentDue "payment_due"; "subscribed" gives subscription "subscribed" and
  // paymentDue ''. Clearing the select passes '' and empties both.
  const choose = (chosen: string) => {
    const isDue = chosen === PAYMENT_DUE;
    // Both actions are needed for each choice. Without the second, an earlier "Payment due" would
    // stay set and hide the new value in the select.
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

/**
 * Keeps no state: the chosen mode goes straight to the callback and comes back as a prop.
 */
function LocationsViewControl({ viewMode, onViewModeChange, disabled }: ViewProps & { disabled: boolean }) {
  const { t } = useTranslation('navbar');
  // The type argument ties the option values to LocationsViewMode, so a misspelled mode fails to
  // compile.
  return (
    <ViewModeSegmented
      label={t('VIEW')}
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

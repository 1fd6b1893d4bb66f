import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { locationsActions } from '../../core/locations/locationsSlice';
import type { LocationOrder, OrderDirection } from '../../core/locations/locationTypes';
import { BaseButton } from '../../kit/base/buttons/BaseButton';
import { CaretDownIcon, CaretUpIcon } from '../../kit/base/icons/signIcons';
import { ActionMenuDropdown, chosenEntry } from '../../kit/base/menus/ActionMenuDropdown';

const ORDERS: [LocationOrder, string][] = [
  ['id', 'DATE_CREATED'],
  ['name', 'ALPHABETICAL'],
  ['status', 'BY_STATUS'],
  ['zones', 'BY_ZONES'],
];
const DIRECTIONS: [OrderDirection, string][] = [
  ['asc', 'ASCENDING'],
  ['desc', 'DESCENDING'],
];

export function LocationsSortControl({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation('order');
  const dispatch = useAppDispatch();
  const orderBy = useAppSelector(({ locations }) => locations.orderBy);
  const orderDirection = useAppSelector(({ locations }) => locations.orderDirection);
  const label = ORDERS.find(([order]) => order === orderBy)?.[1] ?? 'ORDER';
  return (
    <ActionMenuDropdown
      trigger={disabled ? [] : ['click']}
      placement="bottomRight"
      items={[
        {
          key: 'orders',
          type: 'group',
          label: t('SORT_BY'),
          children: ORDERS.map(([order, key]) => ({
            key,
            label: t(key),
            onClick: () => void dispatch(locationsActions.setOrderBy({ orderBy: order })),
            ...(order === orderBy && chosenEntry),
          })),
        },
        { type: 'divider' },
        {
          key: 'directions',
          type: 'group',
          label: t('DIRECTION'),
          children: DIRECTIONS.map(([direction, key]) => ({
            key,
            label: t(key),
            onClick: () => void dispatch(locationsActions.setOrderDirection({ orderDirection: direction })),
            ...(direction === orderDirection && chosenEntry),
          })),
        },
      ]}
    >
      <BaseButton className="locations-sort" disabled={disabled} onClick={doNothing}>
        {t(label)}
        {orderDirection === 'desc' ? <CaretDownIcon /> : <CaretUpIcon />}
      </BaseButton>
    </ActionMenuDropdown>
  );
}

const doNothing = () => {};

/*
 * Shows a button with a dropdown that sets the order of the locations. Order and direction live in
 * the `locations` slice of the store: the control reads them there, `useSortEntries` turns them
 * into menu entries, and a choice is dispatched back to the slice, from which the button then
 * takes its label and caret.
 */
import { useTranslation } from 'react-i18next';
import { locationsActions } from '../../core/locations/locationsSlice';
import type { LocationOrder } from '../../core/locations/locationTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { CaretDownIcon, CaretUpIcon } from '../../kit/icons/signIcons';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { MenuButton } from '../../kit/menus/MenuButton';
import { useSortEntries } from '../../kit/menus/useSortEntries';

export function LocationsSortControl({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation('order');
  const dispatch = useAppDispatch();
  const orderBy = useAppSelector(({ locations }) => locations.orderBy);
  const orderDirection = useAppSelector(({ locations }) => locations.orderDirection);
  // Pairs of the value in the store and its translated label. The button looks up its own label
  // here, too, and shows the general 'ORDER' text for a value that isn't in the list.
  const orders: [LocationOrder, string][] = [
    ['id', t('DATE_CREATED')],
    ['name', t('ALPHABETICAL')],
    ['status', t('BY_STATUS')],
    ['zones', t('BY_ZONES')],
  ];
  const entries = useSortEntries({
    orders,
    orderBy,
    direction: orderDirection,
    onOrderBy: chosen => dispatch(locationsActions.setOrderBy({ orderBy: chosen })),
    onDirection: chosen => dispatch(locationsActions.setOrderDirection({ orderDirection: chosen })),
  });
  return (
    <ActionMenuDropdown trigger={disabled ? [] : ['click']} placement="bottomRight" items={entries}>
      <MenuButton className="locations-sort" disabled={disabled}>
        {orders.find(([order]) => order === orderBy)?.[1] ?? t('ORDER')}
        {orderDirection === 'desc' ? <CaretDownIcon /> : <CaretUpIcon />}
      </MenuButton>
    </ActionMenuDropdown>
  );
}

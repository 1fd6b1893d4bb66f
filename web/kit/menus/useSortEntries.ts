/*
 * Builds a sort menu from two groups, order and direction, with a divider between them. Both
 * groups get their entries from `toEntry`, which marks the one equal to the current value. The
 * hook stores no choice: a click only calls the menu's callback, and the mark moves once the
 * caller passes the new value.
 */
import { useTranslation } from 'react-i18next';
import { chosenEntry } from './ActionMenuDropdown';
import type { MenuItems } from './searchableMenu';

type Direction = 'asc' | 'desc';

type SortMenu<Order extends string> = {
  /** Each order with its label. */
  orders: readonly (readonly [Order, string])[];
  orderBy: Order;
  direction: Direction;
  onOrderBy: (orderBy: Order) => void;
  onDirection: (direction: Direction) => void;
};

/** The entries of a menu that sorts a list. */
export function useSortEntries<Order extends string>(menu: SortMenu<Order>): MenuItems {
  const { t } = useTranslation('order');
  // When the values differ, the spread gets `false`, which adds no properties.
  const toEntry = <Value extends string>(
    [value, label]: readonly [Value, string],
    chosen: Value,
    onChoose: (value: Value) => void,
  ) => ({ key: value, label, onClick: () => onChoose(value), ...(value === chosen && chosenEntry) });
  // `as const` keeps the literal types; a plain `string` would not fit `onDirection`.
  const directions = [
    ['asc', t('ASCENDING')],
    ['desc', t('DESCENDING')],
  ] as const;
  return [
    {
      type: 'group',
      key: 'order',
      label: t('SORT_BY'),
      children: menu.orders.map(order => toEntry(order, menu.orderBy, menu.onOrderBy)),
    },
    { type: 'divider' },
    {
      type: 'group',
      key: 'direction',
      label: t('DIRECTION'),
      children: directions.map(direction => toEntry(direction, menu.direction, menu.onDirection)),
    },
  ];
}

import { useTranslation } from 'react-i18next';
import type { LibraryOrderBy, OrderDirection } from '../core/library/libraryTypes';
import { chosenEntry } from '../kit/base/menus/ActionMenuDropdown';
import type { MenuItems } from '../kit/base/menus/searchableMenu';

type OrderMenuOptions = {
  orders: readonly LibraryOrderBy[];
  orderBy: LibraryOrderBy;
  direction: OrderDirection;
  onOrderBy: (orderBy: LibraryOrderBy) => void;
  onDirection: (direction: OrderDirection) => void;
};

/** The entries that sort a list of the library, and the name of its present order. */
export function useOrderMenu({ orders, orderBy, direction, onOrderBy, onDirection }: OrderMenuOptions) {
  const { t } = useTranslation(['order', 'playlist']);
  const names: Record<LibraryOrderBy, string> = {
    id: t('DATE_CREATED'),
    name: t('ALPHABETICAL'),
    type: t('BY_TYPE'),
    createdBy: t('CREATED_BY'),
    enabledZones: t('Enabled zones', { ns: 'playlist' }),
  };
  const directions: [OrderDirection, string][] = [
    ['asc', t('ASCENDING')],
    ['desc', t('DESCENDING')],
  ];
  const entries: MenuItems = [
    {
      type: 'group',
      key: 'order',
      label: t('SORT_BY'),
      children: orders.map(order => ({
        key: order,
        label: names[order],
        onClick: () => onOrderBy(order),
        ...(order === orderBy && chosenEntry),
      })),
    },
    { type: 'divider' },
    {
      type: 'group',
      key: 'direction',
      label: t('DIRECTION'),
      children: directions.map(([value, label]) => ({
        key: value,
        label,
        onClick: () => onDirection(value),
        ...(value === direction && chosenEntry),
      })),
    },
  ];
  return { entries, label: orders.includes(orderBy) ? names[orderBy] : t('ORDER') };
}

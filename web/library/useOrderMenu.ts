/*
 * Builds the sort menu of a library list: it translates the names of the orders, pairs them with
 * the offered ones and leaves the entries themselves to `useSortEntries`.
 */
import { useTranslation } from 'react-i18next';
import type { LibraryOrderBy } from '../core/library/libraryTypes';
import type { OrderDirection } from '../core/listTypes';
import { useSortEntries } from '../kit/menus/useSortEntries';

type OrderMenuOptions = {
  orders: readonly LibraryOrderBy[];
  orderBy: LibraryOrderBy;
  direction: OrderDirection;
  onOrderBy: (orderBy: LibraryOrderBy) => void;
  onDirection: (direction: OrderDirection) => void;
};

/** The menu entries that sort a list of the library, and the label of the current order. */
export function useOrderMenu({ orders, ...menu }: OrderMenuOptions) {
  const { t } = useTranslation(['order', 'playlist']);
  // Texts come from `order`, the first namespace, unless `ns` names another.
  const names: Record<LibraryOrderBy, string> = {
    id: t('DATE_CREATED'),
    name: t('ALPHABETICAL'),
    type: t('BY_TYPE'),
    createdBy: t('CREATED_BY'),
    enabledZones: t('Enabled zones', { ns: 'playlist' }),
  };
  const entries = useSortEntries({ ...menu, orders: orders.map(order => [order, names[order]] as const) });
  // An order that this list doesn't offer gets the general label, so the button never names a
  // choice missing from its menu.
  return { entries, label: orders.includes(menu.orderBy) ? names[menu.orderBy] : t('ORDER') };
}

/*
 * Offers sort order and view of the library panel in one dropdown. The current values are read
 * from the store, and each choice is dispatched back to it, so this component keeps no state of
 * its own. `useOrderMenu` builds the entries for sorting and the label of the button, and the
 * views are appended as a group of icons.
 */
import { useTranslation } from 'react-i18next';
import type { LibraryOrderBy } from '../../core/library/libraryTypes';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { IconButton } from '../../kit/buttons/IconButton';
import { Tooltip } from '../../kit/hints/Tooltip';
import { CompactViewIcon, GridViewIcon, ListViewIcon } from '../../kit/icons/mediaIcons';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { SEARCH_KEY_PREFIX } from '../../kit/menus/menuSearch';
import { useOrderMenu } from '../useOrderMenu';

/**
 * `as const` keeps the names as literal types, which `setView` can take without a cast. The order
 * is that of the icons in the menu, and the entry at index 1 also serves as fallback below.
 */
const VIEWS = [
  { view: 'COMPACT', Icon: CompactViewIcon },
  { view: 'LIST', Icon: ListViewIcon },
  { view: 'GRID', Icon: GridViewIcon },
] as const;

const ORDERS: LibraryOrderBy[] = ['id', 'name', 'type', 'createdBy'];

/** The menu for sort order and view of the panel's list. */
export function LibraryViewMenu() {
  const { t } = useTranslation(['order', 'navbar']);
  const dispatch = useAppDispatch();
  const { view, orderBy, orderDirection } = useAppSelector(({ yourLibrary }) => yourLibrary);
  const { entries, label } = useOrderMenu({
    orders: ORDERS,
    orderBy,
    direction: orderDirection,
    onOrderBy: chosen => dispatch(yourLibraryActions.setOrderBy({ orderBy: chosen })),
    onDirection: chosen => dispatch(yourLibraryActions.setOrderDirection({ orderDirection: chosen })),
  });
  // The button shows the icon of the current view. A view that isn't in the list gets the icon of
  // `LIST`.
  const { Icon } = VIEWS.find(each => each.view === view) ?? VIEWS[1];
  const views = VIEWS.map(each => ({
    // Clicks on entries with this prefix don't close the menu, so that the user can try several views.
    key: `${SEARCH_KEY_PREFIX}${each.view}`,
    className: `library-view-choice ${each.view === view ? 'is-chosen' : ''}`,
    label: (
      <Tooltip title={t(each.view, { ns: 'navbar' })}>
        <span role="img" aria-label={t(each.view, { ns: 'navbar' })}>
          <each.Icon size={18} />
        </span>
      </Tooltip>
    ),
    // Only the view changes here. Sort order and direction stay as they are.
    onClick: () => dispatch(yourLibraryActions.setView({ view: each.view })),
  }));
  return (
    <ActionMenuDropdown
      trigger={['click']}
      placement="bottomRight"
      items={[...entries, { type: 'divider' }, { type: 'group', label: t('VIEW_AS'), children: views }]}
    >
      <IconButton label={label} icon={<Icon size={18} />} />
    </ActionMenuDropdown>
  );
}

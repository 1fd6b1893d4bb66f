/*
 * Draws the line above the mixed list: the number of results, the sort menu and the switch between
 * the views. The menu and the switch read their values from the `yourLibrary` state and dispatch
 * each choice back to it. The list then changes through the store, so only the count has to be
 * passed in.
 */
import { useTranslation } from 'react-i18next';
import type { LibraryOrderBy } from '../../core/library/libraryTypes';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import type { ViewMode } from '../../core/listTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { buildViewModeOptions, ViewModeSegmented } from '../../kit/fields/ViewModeSegmented';
import { CompactViewIcon, GridViewIcon, ListViewIcon } from '../../kit/icons/mediaIcons';
import { CaretDownIcon, CaretUpIcon } from '../../kit/icons/signIcons';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { MenuButton } from '../../kit/menus/MenuButton';
import { CountBadge } from '../../media/CountBadge';
import { useOrderMenu } from '../useOrderMenu';

/** `count` is null until the items are known. */
export function LibraryPageToolbar({ count }: { count: number | null }) {
  // While `count` is null the heading is left out, so that loading doesn't look like a result of
  // 0. The tools stay usable meanwhile.
  const { t } = useTranslation('order');
  return (
    <div className="library-page-toolbar">
      {count !== null && (
        <h2>
          <CountBadge size="section" text={t('RESULTS', { count })} />
        </h2>
      )}
      <div className="library-page-tools">
        <LibraryPageSortMenu />
        <LibraryPageViewSwitch />
      </div>
    </div>
  );
}

/**
 * The choices of the sort menu.
 */
const ORDERS: LibraryOrderBy[] = ['id', 'name', 'type', 'createdBy', 'enabledZones'];

function LibraryPageSortMenu() {
  const dispatch = useAppDispatch();
  const orderBy = useAppSelector(({ yourLibrary }) => yourLibrary.pageOrderBy);
  const direction = useAppSelector(({ yourLibrary }) => yourLibrary.pageOrderDirection);
  // Order and direction are reported by separate callbacks and stored by separate actions. The
  // label of the button comes from the same hook as the entries.
  const { entries, label } = useOrderMenu({
    orders: ORDERS,
    orderBy,
    direction,
    onOrderBy: chosen => dispatch(yourLibraryActions.setPageOrderBy({ orderBy: chosen })),
    onDirection: chosen => dispatch(yourLibraryActions.setPageOrderDirection({ orderDirection: chosen })),
  });
  // The capital letter is required: JSX takes a lowercase name for an HTML element.
  const Caret = direction === 'asc' ? CaretUpIcon : CaretDownIcon;
  return (
    <ActionMenuDropdown trigger={['click']} placement="bottomRight" items={entries}>
      <MenuButton className="library-page-sort">
        <span>{label}</span>
        <Caret size={16} />
      </MenuButton>
    </ActionMenuDropdown>
  );
}

/**
 * `GRID` leads to cards, while `LIST` and `COMPACT` both lead to the table, with tall and low
 * rows.
 */
function LibraryPageViewSwitch() {
  const { t } = useTranslation('navbar');
  const dispatch = useAppDispatch();
  const view = useAppSelector(({ yourLibrary }) => yourLibrary.pageView);
  return (
    <ViewModeSegmented
      label={t('VIEW')}
      value={view}
      options={buildViewModeOptions<ViewMode>([
        { value: 'LIST', tooltip: t('LIST'), icon: <ListViewIcon size={16} /> },
        { value: 'COMPACT', tooltip: t('COMPACT'), icon: <CompactViewIcon size={16} /> },
        { value: 'GRID', tooltip: t('GRID'), icon: <GridViewIcon size={16} /> },
      ])}
      onChange={chosen => dispatch(yourLibraryActions.setPageView({ view: chosen }))}
    />
  );
}

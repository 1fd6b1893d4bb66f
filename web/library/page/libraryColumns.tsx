/*
 * Defines the columns of the library table: their keys, widths, visibility rules and header
 * components. Each header component translates its own label and hands the resize props on to one
 * shared header cell. That cell reads the sort order from the store and dispatches a new one on a
 * click, so the headers hold no sort state themselves. The actions column has neither a label nor
 * a header component.
 */
import { useTranslation } from 'react-i18next';
import type { LibraryOrderBy } from '../../core/library/libraryTypes';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { HeaderCell } from '../tracks/headers/HeaderCell';
import type { TableHeaderProps } from '../tracks/headers/headerTypes';
import type { ColumnBoxName } from '../tracks/columnBox';
import type { AnyColumn } from '../tracks/table/songsTableTypes';

type LibraryHeaderCellProps = Pick<TableHeaderProps, 'width' | 'columnKey' | 'onResizeStart'> & {
  box?: ColumnBoxName;
  label: string;
  /**
   * The genres header leaves this out, since its column has no matching sort order.
   */
  sortKey?: LibraryOrderBy;
};

/** A click sorts the page's list. The page's sort menu and URL show the same order. */
function LibraryHeaderCell({ box = 'plain', label, ...cell }: LibraryHeaderCellProps) {
  const dispatch = useAppDispatch();
  const orderBy = useAppSelector(({ yourLibrary }) => yourLibrary.pageOrderBy);
  const direction = useAppSelector(({ yourLibrary }) => yourLibrary.pageOrderDirection);
  const sort = (sortKey: LibraryOrderBy) => {
    // Only a click on the column that is already sorted ascending reverses it. If the list is
    // sorted by `name` and `asc`, a click on `name` gives `desc`, the next one `asc` again, and a
    // click on `type` starts with `asc`.
    const isReversed = sortKey === orderBy && direction === 'asc';
    if (sortKey !== orderBy) dispatch(yourLibraryActions.setPageOrderBy({ orderBy: sortKey }));
    // Dispatched for a new column too, so that it doesn't take over `desc` from the column that
    // was sorted before.
    dispatch(yourLibraryActions.setPageOrderDirection({ orderDirection: isReversed ? 'desc' : 'asc' }));
  };
  return (
    <HeaderCell
      {...cell}
      box={box}
      title={label}
      sortColumn={orderBy}
      sortDirection={direction}
      onSort={sort}
    />
  );
}

/**
 * What the table passes to a header. The omitted props are fixed by each header component, which
 * sets them after the spread.
 */
type ResizeProps = Omit<LibraryHeaderCellProps, 'box' | 'label' | 'sortKey'>;

function LibraryTitleHeader(props: ResizeProps) {
  const { t } = useTranslation('order');
  return <LibraryHeaderCell {...props} label={t('TITLE')} sortKey="name" />;
}

function LibraryTypeHeader(props: ResizeProps) {
  const { t } = useTranslation('order');
  return <LibraryHeaderCell {...props} box="type" label={t('TYPE')} sortKey="type" />;
}

function LibraryGenresHeader(props: ResizeProps) {
  const { t } = useTranslation('order');
  return <LibraryHeaderCell {...props} label={t('GENRES')} />;
}

function LibraryCreatedByHeader(props: ResizeProps) {
  const { t } = useTranslation('order');
  return <LibraryHeaderCell {...props} label={t('CREATED_BY')} sortKey="createdBy" />;
}

function LibraryZonesHeader(props: ResizeProps) {
  const { t } = useTranslation('locations');
  // The comparison ignores case, so "Device" counts as well. If the user, the preferences or the
  // zone label is missing, the chain ends in `undefined` and the label is "Zones".
  const saysDevices = useAppSelector(
    ({ auth }) => auth.user?.labelPreferences?.zone?.toLowerCase() === 'device',
  );
  // Only the wording depends on the preference. The column key and the sort key stay
  // `enabledZones`.
  const label = saysDevices ? t('Devices') : t('Zones');
  return <LibraryHeaderCell {...props} label={label} sortKey="enabledZones" />;
}

/** Without cell components: `LibraryTableRow` renders the cells. */
export const LIBRARY_TABLE_COLUMNS = [
  {
    key: 'title',
    label: 'Title',
    headerComponent: LibraryTitleHeader,
    alwaysVisible: true,
    resizable: true,
    defaultWidth: 320,
    minWidth: 180,
  },
  {
    key: 'type',
    label: 'order:TYPE',
    headerComponent: LibraryTypeHeader,
    toggleable: true,
    resizable: true,
    hideBelowWidth: 600,
    defaultWidth: 176,
    minWidth: 136,
  },
  {
    key: 'genres',
    label: 'Genres',
    headerComponent: LibraryGenresHeader,
    toggleable: true,
    resizable: true,
    hideBelowWidth: 1050,
    defaultWidth: 280,
    minWidth: 140,
  },
  {
    key: 'createdBy',
    label: 'order:CREATED_BY',
    headerComponent: LibraryCreatedByHeader,
    toggleable: true,
    resizable: true,
    hideBelowWidth: 820,
    defaultWidth: 200,
    minWidth: 120,
  },
  {
    key: 'enabledZones',
    label: 'Enabled zones',
    headerComponent: LibraryZonesHeader,
    toggleable: true,
    resizable: true,
    defaultWidth: 120,
    minWidth: 72,
  },
  { key: 'actions', alwaysVisible: true, defaultWidth: 48, minWidth: 48 },
] satisfies AnyColumn[];

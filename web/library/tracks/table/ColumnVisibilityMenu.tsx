/*
 * Draws the button at the end of the table header, with a menu that shows and hides columns. The
 * columns, the user's choice and the toggle all come from the table's context, so the menu keeps
 * no state of its own. A click calls `toggleColumn`, and the new choice comes back as
 * `columnPreference`.
 */
import { useTranslation } from 'react-i18next';
import { ActionMenuDropdown, chosenEntry } from '../../../kit/menus/ActionMenuDropdown';
import { SortIcon } from '../headers/SortIcon';
import { getToggleableColumns } from './columnRules';
import { useSongsTableContext } from './SongsTableContext';

export function ColumnVisibilityMenu() {
  const { t } = useTranslation('playlist');
  const { columns, view, columnPreference, toggleColumn } = useSongsTableContext();
  const toggleable = getToggleableColumns(columns, view);
  if (toggleable.length === 0) return null;

  const entries = toggleable.map(({ key, label }) => {
    // A column without an entry counts as shown. The preference is read instead of
    // `columnVisibility`, so a column that merely has no room stays checked.
    const isShown = columnPreference[key] !== false;
    return {
      key,
      label: t(label ?? key),
      role: 'menuitemcheckbox',
      'aria-checked': isShown,
      ...(isShown && chosenEntry),
      onClick: () => toggleColumn(key),
    };
  });
  return (
    <ActionMenuDropdown
      trigger={['click']}
      placement="bottomRight"
      staysOpen
      items={[
        {
          key: 'columns',
          type: 'group',
          className: 'column-choices',
          label: t('Columns'),
          children: entries,
        },
      ]}
    >
      <button type="button" className="column-menu-button" aria-label={t('Columns')} aria-haspopup="menu">
        <SortIcon direction="desc" size={16} />
      </button>
    </ActionMenuDropdown>
  );
}

/*
 * Renders a dropdown for choosing how tracks are laid out. It keeps no state of its own: the
 * parent passes the current view and must pass a new one after `onChange`, or the button and the
 * marked entry stay as they are.
 */
import { useTranslation } from 'react-i18next';
import type { ViewMode } from '../../core/listTypes';
import { Tooltip } from '../../kit/hints/Tooltip';
import { CompactViewIcon, GridViewIcon, ListViewIcon } from '../../kit/icons/mediaIcons';
import { ActionMenuDropdown, chosenEntry } from '../../kit/menus/ActionMenuDropdown';
import { withColon } from '../../texts/formats';
import './ViewFilter.css';

/**
 * Typed as a full record, so a new view mode doesn't compile until it has an icon.
 */
const ICONS: Record<ViewMode, typeof ListViewIcon> = {
  LIST: ListViewIcon,
  COMPACT: CompactViewIcon,
  GRID: GridViewIcon,
};

type ViewFilterProps = {
  views: readonly ViewMode[];
  value: ViewMode;
  onChange: (view: ViewMode) => void;
};

/** Dropdown to show the tracks of a page as list, compact list or grid. The button shows the current view. */
export function ViewFilter({ views, value, onChange }: ViewFilterProps) {
  const { t } = useTranslation('navbar');
  // The capital letter is needed: JSX takes lower-case names for HTML tags.
  const PresentIcon = ICONS[value];
  return (
    <ActionMenuDropdown
      trigger={['click']}
      placement="bottomRight"
      items={views.map(view => {
        const ViewIcon = ICONS[view];
        // Spreading `false` adds nothing, so only the entry of the current view gets the marking.
        return {
          key: view,
          label: t(view),
          icon: <ViewIcon size={18} />,
          // Also called when the current view is picked again.
          onClick: () => onChange(view),
          ...(view === value && chosenEntry),
        };
      })}
    >
      <Tooltip title={t('VIEW')}>
        <button
          type="button"
          className="view-filter"
          aria-haspopup="menu"
          aria-label={`${withColon(t('VIEW'))} ${t(value)}`}
        >
          <span>{t(value)}</span>
          <PresentIcon size={16} />
        </button>
      </Tooltip>
    </ActionMenuDropdown>
  );
}

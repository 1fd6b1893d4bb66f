/*
 * Lets the user choose between the grid, list and compact views from a menu. The component keeps
 * no state: a click reports the mode to the parent, which passes it back as `value`. The window
 * width decides whether a named button shrinks to an icon.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import type { ViewMode } from '../core/listTypes';
import { ActionMenuDropdown, chosenEntry } from '../kit/menus/ActionMenuDropdown';
import { IconButton } from '../kit/buttons/IconButton';
import { Tooltip } from '../kit/hints/Tooltip';
import { CompactViewIcon, GridViewIcon, ListViewIcon } from '../kit/icons/mediaIcons';
import { MenuButton } from '../kit/menus/MenuButton';
import { useIsMobile } from '../kit/screen/windowWidth';

/**
 * The order here is the order in the menu, and the first entry is the fallback for an unknown
 * value.
 */
const VIEWS = [
  { mode: 'GRID', Icon: GridViewIcon },
  { mode: 'LIST', Icon: ListViewIcon },
  { mode: 'COMPACT', Icon: CompactViewIcon },
] as const;

type ViewModeDropdownProps = {
  value: ViewMode;
  onChange: (view: ViewMode) => void;
  disabled?: boolean;
  /** The button also shows the name of the current view. On phones it doesn't, and the menu has no compact view. */
  hasName?: boolean;
};

/** The button shows the current view, and its menu the available ones. */
export const ViewModeDropdown = memo(function ViewModeDropdown({
  value,
  onChange,
  disabled = false,
  hasName = false,
}: ViewModeDropdownProps) {
  const { t } = useTranslation('navbar');
  const isMobile = useIsMobile();
  // Without `hasName` the menu keeps all three views, on phones too.
  const views = hasName && isMobile ? VIEWS.filter(({ mode }) => mode !== 'COMPACT') : VIEWS;
  // Searches all views and not the shortened list, so a compact view chosen on a wide screen still
  // gets its own icon and name on a phone.
  const { mode, Icon: PresentIcon } = VIEWS.find(view => view.mode === value) ?? VIEWS[0];
  return (
    <ActionMenuDropdown
      trigger={disabled ? [] : ['click']}
      placement="bottomRight"
      items={views.map(view => ({
        key: view.mode,
        label: t(view.mode),
        icon: <view.Icon size={16} />,
        // Choosing the current view reports it again, so `onChange` has to accept an unchanged
        // value.
        onClick: () => onChange(view.mode),
        ...(view.mode === mode && chosenEntry),
      }))}
    >
      {hasName && !isMobile ? (
        <Tooltip title={t('VIEW')}>
          <MenuButton size="small" icon={<PresentIcon size={16} />} title={t(mode)} disabled={disabled} />
        </Tooltip>
      ) : (
        <IconButton label={t(mode)} icon={<PresentIcon size={18} />} disabled={disabled} />
      )}
    </ActionMenuDropdown>
  );
});

import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import type { ViewMode } from '../../core/library/libraryTypes';
import { ActionMenuDropdown, chosenEntry } from '../base/menus/ActionMenuDropdown';
import { IconButton } from '../base/buttons/IconButton';
import { CompactViewIcon, GridViewIcon, ListViewIcon } from '../base/icons/mediaIcons';

const VIEWS = [
  { mode: 'GRID', Icon: GridViewIcon },
  { mode: 'LIST', Icon: ListViewIcon },
  { mode: 'COMPACT', Icon: CompactViewIcon },
] as const;

type ViewModeDropdownProps = { value: ViewMode; onChange: (view: ViewMode) => void; disabled?: boolean };

/** The button shows the present view, its menu all three. */
export const ViewModeDropdown = memo(function ViewModeDropdown({
  value,
  onChange,
  disabled = false,
}: ViewModeDropdownProps) {
  const { t } = useTranslation('navbar');
  const { mode, Icon: PresentIcon } = VIEWS.find(view => view.mode === value) ?? VIEWS[0];
  return (
    <ActionMenuDropdown
      trigger={disabled ? [] : ['click']}
      placement="bottomRight"
      items={VIEWS.map(view => ({
        key: view.mode,
        label: t(view.mode),
        icon: <view.Icon size={16} />,
        onClick: () => onChange(view.mode),
        ...(view.mode === mode && chosenEntry),
      }))}
    >
      <IconButton label={t(mode)} icon={<PresentIcon size={18} />} disabled={disabled} onClick={doNothing} />
    </ActionMenuDropdown>
  );
});

const doNothing = () => {};

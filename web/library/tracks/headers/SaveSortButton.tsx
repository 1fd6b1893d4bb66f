/*
 * Draws an icon button whose translated label is both its tooltip and its name for screen readers.
 */
import { useTranslation } from 'react-i18next';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { Icon } from '../../../kit/icons/Icon';

type SaveSortButtonProps = { onSave: () => void; isSaving: boolean };

/** Saves the order on screen as the order of the list. */
export function SaveSortButton({ onSave, isSaving }: SaveSortButtonProps) {
  const { t } = useTranslation('playlist');
  const label = t('Save sort order');
  // During a save the click handler is taken away, so a second click can't start another one.
  // `aria-disabled` leaves the button focusable, unlike `disabled`.
  return (
    <Tooltip title={label}>
      <button
        type="button"
        className="save-sort"
        aria-label={label}
        aria-disabled={isSaving}
        onClick={isSaving ? undefined : onSave}
      >
        <Icon size={14}>
          <path d="M5 4.5h11l3.5 3.5v11a.5.5 0 0 1-.5.5H5a.5.5 0 0 1-.5-.5V5a.5.5 0 0 1 .5-.5zM8 4.5V9h7V4.5M8 19.5v-6h8v6" />
        </Icon>
      </button>
    </Tooltip>
  );
}

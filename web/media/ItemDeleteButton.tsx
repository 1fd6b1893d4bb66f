import { useTranslation } from 'react-i18next';
import { SmallCloseIcon } from '../kit/icons/actionIcons';
import './ItemDeleteButton.css';

/** Removes an item from a list: a button in the corner of a card or at the end of a row. */
export function ItemDeleteButton({ onClick }: { onClick: () => void }) {
  const { t } = useTranslation('zones');
  return (
    <button
      type="button"
      className="item-delete-button"
      aria-label={t('Remove')}
      onClick={event => {
        event.stopPropagation();
        onClick();
      }}
    >
      <SmallCloseIcon />
    </button>
  );
}

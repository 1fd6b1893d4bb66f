import { SmallCloseIcon } from '../base/icons/actionIcons';
import './ItemDeleteButton.css';

/** In the corner of a card or at the end of a row. */
export const ItemDeleteButton = ({ onClick }: { onClick: () => void }) => (
  <button
    type="button"
    className="item-delete-button"
    aria-label="Remove"
    onClick={event => {
      event.stopPropagation();
      onClick();
    }}
  >
    <SmallCloseIcon />
  </button>
);

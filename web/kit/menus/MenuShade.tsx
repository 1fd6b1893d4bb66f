import { createPortal } from 'react-dom';
import './MenuShade.css';

type MenuShadeProps = {
  /** Where the menu is drawn. */
  container?: HTMLElement;
  onClose: () => void;
};

/** Lies between an open menu and the page: the first press beside the menu only closes it. */
export const MenuShade = ({ container = document.body, onClose }: MenuShadeProps) =>
  createPortal(
    <div
      role="presentation"
      className="menu-shade"
      onClick={onClose}
      onContextMenu={event => {
        event.preventDefault();
        onClose();
      }}
    />,
    container,
  );

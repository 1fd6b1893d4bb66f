import { createPortal } from 'react-dom';
import './MenuShade.css';

type MenuShadeProps = {
  /** The element in which the menu is rendered. */
  container?: HTMLElement;
  onClose: () => void;
};

/** An invisible layer between an open menu and the page: the first click outside the menu only closes it. */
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

/*
 * Shows its children in an antd `Drawer` at the left or right edge; the caller owns `isOpen` and
 * has to clear it in `onClose`, and hiding the drawer unmounts the children, so their local state
 * is lost.
 */
import { Drawer } from 'antd';
import type { ReactNode } from 'react';
import { isTopBarOfWindow } from '../../core/config';
import './SideDrawer.css';

type SideDrawerProps = {
  side: 'left' | 'right';
  label: string;
  isOpen: boolean;
  onClose: () => void;
  children: ReactNode;
};

export const SideDrawer = ({ side, label, isOpen, onClose, children }: SideDrawerProps) => (
  <Drawer
    rootClassName={`playing-now-drawer ${isTopBarOfWindow() ? 'is-below-title-bar' : ''}`}
    placement={side}
    aria-label={label}
    zIndex={1200}
    size="min(340px, 86vw)"
    open={isOpen}
    closable={false}
    destroyOnHidden
    onClose={onClose}
  >
    {children}
  </Drawer>
);

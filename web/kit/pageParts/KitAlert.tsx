/*
 * Renders an icon and a message as a `status` region, which screen readers announce without
 * interrupting.
 */
import type { ReactNode } from 'react';
import { InfoIcon } from '../icons/signIcons';
import './KitAlert.css';

type KitAlertProps = { message: ReactNode; icon?: ReactNode; className?: string };

/**
 * The default icon replaces only `undefined`, so `null` shows none.
 */
export const KitAlert = ({ message, icon = <InfoIcon />, className = '' }: KitAlertProps) => (
  <div className={`kit-alert ${className}`} role="status">
    {icon}
    <span>{message}</span>
  </div>
);

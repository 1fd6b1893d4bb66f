/*
 * Renders a titled message whose `kind` selects the icon, the class and the role.
 */
import type { ReactNode } from 'react';
import { CheckCircleIcon } from '../icons/actionIcons';
import { InfoIcon, WarningIcon } from '../icons/signIcons';
import './Notice.css';

type NoticeKind = 'info' | 'success' | 'warning' | 'error';

type NoticeProps = { kind: NoticeKind; title: ReactNode; children?: ReactNode };

/**
 * Warnings and errors share an icon, so only the class and the role tell them apart.
 */
const ICONS = { info: InfoIcon, success: CheckCircleIcon, warning: WarningIcon, error: WarningIcon };

/** A message that is part of the page. */
export function Notice({ kind, title, children }: NoticeProps) {
  const Icon = ICONS[kind];
  // `alert` makes screen readers interrupt at once, while `status` waits for a pause.
  return (
    <div className={`notice is-${kind}`} role={kind === 'error' ? 'alert' : 'status'}>
      <Icon />
      <div>
        <strong>{title}</strong>
        {children && <p>{children}</p>}
      </div>
    </div>
  );
}

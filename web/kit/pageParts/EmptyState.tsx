import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { BaseButton } from '../buttons/BaseButton';
import { RetryIcon } from '../icons/actionIcons';
import { WarningIcon } from '../icons/signIcons';
import './EmptyState.css';

type EmptyStateProps = {
  icon?: ReactNode;
  title: ReactNode;
  text?: ReactNode;
  action?: ReactNode;
  className?: string;
};

export const EmptyState = ({ icon, title, text, action, className = '' }: EmptyStateProps) => (
  <div className={`empty-state ${className}`}>
    {icon}
    <strong className="empty-state-title">{title}</strong>
    {text && <p className="empty-state-text">{text}</p>}
    {action}
  </div>
);

type LoadErrorProps = {
  /** Default: a general error message. */
  title?: ReactNode;
  text?: ReactNode;
  onRetry: () => void;
  /** Called when the network is back. Default: `onRetry`. */
  onReturn?: () => void;
};

/** Shown instead of data that failed to load. Retries on a click, and when the network is back. */
export function LoadError({ title, text, onRetry, onReturn = onRetry }: LoadErrorProps) {
  const { t } = useTranslation('guide');
  const retry = useEffectEvent(onReturn);
  useEffect(() => {
    const listen = () => retry();
    addEventListener('online', listen);
    return () => removeEventListener('online', listen);
  }, []);
  return (
    <EmptyState
      className="load-error"
      icon={<WarningIcon size={24} />}
      title={title ?? t('GUIDE_ACTION_ERROR')}
      text={text}
      action={<BaseButton size="small" icon={<RetryIcon />} title={t('GUIDE_RETRY')} onClick={onRetry} />}
    />
  );
}

import { useTranslation } from 'react-i18next';
import { LoadError } from './EmptyState';
import { Page404 } from './Page404';
import './ItemLoadError.css';

type ItemLoadErrorProps = {
  /** The item was deleted, or the user has no access to it. After other errors it may still exist. */
  isGone?: boolean;
  onRetry: () => void;
};

/** Shown instead of an item that failed to load. */
export function ItemLoadError({ isGone = false, onRetry }: ItemLoadErrorProps) {
  const { t } = useTranslation(['errors', 'guide']);
  if (isGone) return <Page404 />;
  return (
    <div className="item-load-error">
      <LoadError
        title={t('Page not available')}
        text={t('GUIDE_LOAD_ERROR', { ns: 'guide' })}
        onRetry={onRetry}
      />
    </div>
  );
}

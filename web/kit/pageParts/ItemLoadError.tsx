import { useTranslation } from 'react-i18next';
import { LoadError } from './EmptyState';
import { Page404 } from './Page404';
import './ItemLoadError.css';

type ItemLoadErrorProps = {
  /** It was deleted, or is nobody's business here; after any other failure it may well be there. */
  isGone?: boolean;
  onRetry: () => void;
};

/** In the place of an item that did not load. */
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

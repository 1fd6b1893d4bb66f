import { useTranslation } from 'react-i18next';
import { LoadError } from '../../kit/base/pageParts/EmptyState';
import './ItemLoadError.css';

/** In the place of an item that did not load although it may well be there. */
export function ItemLoadError({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation(['errors', 'guide']);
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

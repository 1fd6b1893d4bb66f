import { useTranslation } from 'react-i18next';
import { EmptyState } from '../../kit/base/pageParts/EmptyState';

/** For a panel that somebody opens and that nothing fills yet. */
export function NotAvailable() {
  const { t } = useTranslation('errors');
  return <EmptyState title={t('Page not available')} />;
}

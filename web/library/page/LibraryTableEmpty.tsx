/*
 * Shows a large search icon and, in the user's language, the message that nothing was found.
 */
import { useTranslation } from 'react-i18next';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import './LibraryTableEmpty.css';

export function LibraryTableEmpty() {
  const { t } = useTranslation('search');
  return (
    <div className="library-table-empty">
      <SearchIcon size={70} />
      <p>{t('No results where found for your search')}</p>
    </div>
  );
}

/*
 * Tells the user that a search found nothing, repeats the searched text in quotes and offers a way
 * back to the home page.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { quote } from '../../texts/formats';

export function NoSearchResults({ searchValue }: { searchValue: string }) {
  // The first namespace is the default, so only the button's text has to name `navbar`.
  const { t } = useTranslation(['search', 'navbar']);
  const navigate = useNavigate();
  return (
    <EmptyState
      icon={<SearchIcon size={64} />}
      title={
        <span role="heading" aria-level={2}>
          {t('No results')}
        </span>
      }
      text={`${t('No results where found for')} ${quote(searchValue)}.`}
      action={<WhiteButton title={t('Home', { ns: 'navbar' })} onClick={() => void navigate(ROUTES.HOME)} />}
    />
  );
}

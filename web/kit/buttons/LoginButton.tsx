import { useTranslation } from 'react-i18next';
import { useNavigate, useSearchParams } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { WhiteButton } from './BaseButton';

/** Opens the sign-in page. A plan that the user has chosen stays in the URL. */
export function LoginButton() {
  const { t } = useTranslation('home');
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const plan = query.get('plan_id');
  const search = plan ? `?${new URLSearchParams({ plan_id: plan })}` : '';
  return (
    <WhiteButton
      size="small"
      title={t('Log In')}
      onClick={() => void navigate({ pathname: ROUTES.LOGIN, search })}
    />
  );
}

/*
 * Tells the user that the page is not available, with texts from the `errors` namespace, and
 * offers a button that goes to the home route through the router, without reloading the app.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { WhiteButton } from '../buttons/BaseButton';
import './Page404.css';

export function Page404() {
  const { t } = useTranslation('errors');
  const navigate = useNavigate();
  return (
    <div className="wrapper error-container page-404">
      <h1 className="page-404-title">{t('Page not available')}</h1>
      <p>{t('Nothing to hear here. Go back home to find your sound.')}</p>
      <WhiteButton title={t('Home')} onClick={() => void navigate(ROUTES.HOME)} />
    </div>
  );
}

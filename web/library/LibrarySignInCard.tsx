/*
 * Shows a card with a login button, and attaches a small login prompt to it. Whether the prompt is
 * open is kept in the store, so code elsewhere can open it beside this card. Here it is only
 * closed: by "Not now", and when the card unmounts. Confirming just navigates to the login page.
 */
import { Popconfirm } from 'antd';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { ROUTES } from '../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { uiActions } from '../core/ui/uiActions';
import { InfoCard } from '../kit/pageParts/InfoCard';
import { LoginButton } from '../kit/buttons/LoginButton';
import './LibrarySignInCard.css';

/** Shown to signed-out users instead of their library. */
export function LibrarySignInCard() {
  const { t } = useTranslation('home');
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  // With `open` set, the prompt follows this value alone: a click on the card does not open it,
  // and cancelling has to dispatch the action to close it.
  const isPromptOpen = useAppSelector(({ ui }) => ui.loginTooltipOpen);
  // Otherwise the prompt would open again after the next sign-out.
  useEffect(() => () => void dispatch(uiActions.closeLoginTooltip()), [dispatch]);
  return (
    <Popconfirm
      open={isPromptOpen}
      placement="left"
      icon={null}
      title={t('Create a playlist')}
      description={t('Log in to create and share playlists.')}
      okText={t('Log In')}
      cancelText={t('Not now')}
      cancelButtonProps={{ type: 'text' }}
      onConfirm={() => void navigate(ROUTES.LOGIN)}
      onCancel={() => dispatch(uiActions.closeLoginTooltip())}
    >
      <div>
        <InfoCard title={t("Let's access your library")}>
          <p>{t('Log In to access all the features of the app')}</p>
          <div className="library-sign-in-card-button">
            <LoginButton />
          </div>
        </InfoCard>
      </div>
    </Popconfirm>
  );
}

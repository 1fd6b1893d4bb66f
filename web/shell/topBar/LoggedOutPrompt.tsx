import { Popconfirm } from 'antd';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { LoginButton } from '../../kit/buttons/LoginButton';
import { CloseIcon } from '../../kit/icons/actionIcons';

/** The sign-in button. Its popover opens after clicks that need an account. */
export const LoggedOutPrompt = memo(function LoggedOutPrompt() {
  const { t } = useTranslation('home');
  const dispatch = useAppDispatch();
  const isOpen = useAppSelector(({ ui }) => ui.loginButtonOpen);
  return (
    <Popconfirm
      rootClassName="login-tooltip"
      open={isOpen}
      placement="bottomLeft"
      icon={null}
      title={t('You’re logged out')}
      description={t('Log in to add this to your Liked Songs.')}
      cancelText={<CloseIcon size={16} />}
      cancelButtonProps={{ type: 'text', 'aria-label': t('Close') }}
      okButtonProps={{ style: { display: 'none' } }}
      onCancel={() => dispatch(uiActions.closeLoginButton())}
    >
      <span>
        <LoginButton />
      </span>
    </Popconfirm>
  );
});

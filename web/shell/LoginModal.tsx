import { Modal } from 'antd';
import type { CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { uiActions } from '../core/ui/uiActions';
import { readBackground, useImageColor } from '../kit/pictures/useImageColor';
import { LoginButton } from '../kit/buttons/LoginButton';
import './LoginModal.css';

/** Asks signed-out users to sign in, with the cover of what they wanted to play. */
export function LoginModal() {
  const { t } = useTranslation('home');
  const dispatch = useAppDispatch();
  const cover = useAppSelector(state => state.ui.loginModalItem);
  const background = useImageColor(cover || undefined, readBackground);
  if (!cover) return null;
  return (
    <Modal
      open={background?.image === cover}
      onCancel={() => dispatch(uiActions.closeLoginModal())}
      className="login-modal"
      wrapClassName="overlay-modal"
      style={{ '--background-color': background?.color } as CSSProperties}
      width={780}
      footer={null}
      centered
      destroyOnHidden
    >
      <div className="login-modal-content">
        <div className="img-container">
          <img src={cover} alt="" aria-hidden />
        </div>
        <div className="content-container">
          <h2>{t('Start listening with a free account')}</h2>
          <LoginButton />
        </div>
      </div>
    </Modal>
  );
}

import { Modal } from 'antd';
import { useEffect, useState, type CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../core/hooks';
import { uiActions } from '../core/ui/uiActions';
import { isLight, lighten } from '../kit/base/pictures/colour';
import { DEFAULT_BACKGROUND_COLOR, getImageDominantColor } from '../kit/base/pictures/imageColours';
import { LoginButton } from '../kit/base/buttons/LoginButton';
import './LoginModal.css';

/** For the white text on it. */
const darken = (color: string): string => (isLight(color) ? darken(lighten(color, -10)) : color);

/** Asks a visitor to sign in, over the cover of what they wanted to hear. */
export function LoginModal() {
  const { t } = useTranslation('home');
  const dispatch = useAppDispatch();
  const cover = useAppSelector(state => state.ui.loginModalItem);
  const [background, setBackground] = useState({ cover: '', color: DEFAULT_BACKGROUND_COLOR });

  useEffect(() => {
    if (!cover) return;
    let isWanted = true;
    const show = (color: string) => isWanted && setBackground({ cover, color });
    getImageDominantColor(cover).then(
      color => show(darken(color)),
      () => show(DEFAULT_BACKGROUND_COLOR),
    );
    return () => {
      isWanted = false;
    };
  }, [cover]);

  if (!cover) return null;
  return (
    <Modal
      open={background.cover === cover}
      onCancel={() => dispatch(uiActions.closeLoginModal())}
      className="login-modal"
      wrapClassName="overlay-modal"
      style={{ '--background-color': background.color } as CSSProperties}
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

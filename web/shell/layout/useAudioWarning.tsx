import { Modal } from 'antd';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUserId } from '../../core/auth/authSelectors';
import { scheduleWhenIdle } from '../../core/scheduleWhenIdle';
import { useAppSelector } from '../../core/store/hooks';
import { FULL_LOGO_URL } from '../../kit/pictures/logo';
import { isAudioSupported } from '../startUp/audioSupport';

/** Shows a dialog that can't be closed, if the browser can't play the music. */
export function useAudioWarning() {
  const { t } = useTranslation('alerts');
  const userId = useAppSelector(selectUserId);
  const warned = useRef<string>(undefined);

  const warn = useEffectEvent(() => {
    if (!userId || warned.current === userId || isAudioSupported()) return;
    warned.current = userId;
    Modal.error({
      title: t('Audio Not Supported'),
      icon: null,
      content: (
        <div style={{ textAlign: 'center' }}>
          <img src={FULL_LOGO_URL} alt="Orvalia Logo" width={200} style={{ margin: '0 auto 16px' }} />
          {t(
            'Your browser does not support the required audio features for playback. Please try using a modern browser like Chrome or Firefox.',
          )}
        </div>
      ),
      footer: null,
      closable: false,
      keyboard: false,
      mask: { closable: false },
      centered: true,
      width: 480,
    });
  });
  // When idle: the check starts the system's audio, which may take longer than loading the page.
  useEffect(() => scheduleWhenIdle(() => warn()), [userId]);
}

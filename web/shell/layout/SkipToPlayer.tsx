import { useTranslation } from 'react-i18next';
import './SkipToPlayer.css';

const PLAY_BUTTON = '.player-pause-button, .mobile-player-open';

/** The first stop of the Tab key, seen only then: hundreds of cards stand before the player. */
export function SkipToPlayer() {
  const { t } = useTranslation('controls');
  const skip = () => document.querySelector<HTMLElement>(PLAY_BUTTON)?.focus();
  return (
    <button type="button" className="skip-to-player" onClick={skip}>
      {t('Skip to the player')}
    </button>
  );
}

import { useTranslation } from 'react-i18next';
import { focusPage } from '../../kit/screen/keepFocus';
import './SkipLinks.css';

const PLAY_BUTTON = '.player-pause-button, .mobile-player-open';
const focusPlayer = () => document.querySelector<HTMLElement>(PLAY_BUTTON)?.focus();

/** The first tab stops, visible only while they have the focus. Hundreds of cards may come before the player. */
export function SkipLinks() {
  const { t } = useTranslation('controls');
  return (
    <>
      <button type="button" className="skip-link" onClick={focusPlayer}>
        {t('Skip to the player')}
      </button>
      <button type="button" className="skip-link" onClick={focusPage}>
        {t('Skip to the page')}
      </button>
    </>
  );
}

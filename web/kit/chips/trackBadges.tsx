/*
 * Marks tracks with a letter whose translated meaning is both its tooltip and its label, so screen
 * readers announce the word and not the letter.
 */
import { useTranslation } from 'react-i18next';
import { Tooltip } from '../hints/Tooltip';
import './trackBadges.css';

const TOOLTIP_LAYER = 1200;

/**
 * `kind` serves as the translation key and, in lower case, as a CSS class.
 */
function LetterBadge({ letter, kind }: { letter: string; kind: 'Explicit' | 'Instrumental' }) {
  const { t } = useTranslation('search');
  return (
    <Tooltip title={t(kind)} zIndex={TOOLTIP_LAYER}>
      <span role="img" aria-label={t(kind)} className={`letter-badge ${kind.toLowerCase()}`}>
        {letter}
      </span>
    </Tooltip>
  );
}

export const ExplicitBadge = () => <LetterBadge letter="E" kind="Explicit" />;
export const InstrumentalBadge = () => <LetterBadge letter="I" kind="Instrumental" />;

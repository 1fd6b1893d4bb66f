import { toLanguage, type Language } from '../../texts/languages';
import './LanguageFlag.css';

const LANGUAGE_FLAGS: Record<Language, { flag: string; drawing: string }> = {
  en: {
    flag: '🇺🇸',
    drawing:
      'linear-gradient(#3c3b6e 0 0) 0 0 / 9px 8px no-repeat, repeating-linear-gradient(#b22234 0 2px, #fff 2px 4px)',
  },
  es: { flag: '🇪🇸', drawing: 'linear-gradient(#aa151b 25%, #f1bf00 25% 75%, #aa151b 75%)' },
  fr: { flag: '🇫🇷', drawing: 'linear-gradient(90deg, #002395 33%, #fff 33% 67%, #ed2939 67%)' },
  de: { flag: '🇩🇪', drawing: 'linear-gradient(#000 33%, #d00 33% 67%, #ffce00 67%)' },
  it: { flag: '🇮🇹', drawing: 'linear-gradient(90deg, #009246 33%, #fff 33% 67%, #ce2b37 67%)' },
  nl: { flag: '🇳🇱', drawing: 'linear-gradient(#ae1c28 33%, #fff 33% 67%, #21468b 67%)' },
  cs: {
    flag: '🇨🇿',
    drawing:
      'conic-gradient(from 235deg at 10px 50%, #11457e 70deg, transparent 0) 0 0 / 10px 100% no-repeat, linear-gradient(#fff 50%, #d7141a 50%)',
  },
  sv: {
    flag: '🇸🇪',
    drawing:
      'linear-gradient(#fecc00 0 0) 6px 0 / 3px 100% no-repeat, linear-gradient(#006aa7 0 5.5px, #fecc00 5.5px 8.5px, #006aa7 8.5px)',
  },
};

/** Drawn with CSS, because some systems have no flag emojis. */
export function LanguageFlag({ language }: { language: string }) {
  const known = toLanguage(language);
  if (!known) return <span aria-hidden>🌐</span>;
  const { flag, drawing } = LANGUAGE_FLAGS[known];
  return (
    <span className="language-flag" style={{ background: drawing }} aria-hidden>
      {flag}
    </span>
  );
}

import './LanguageFlag.css';

const LANGUAGE_FLAGS = new Map([
  ['en', '🇺🇸'],
  ['es', '🇪🇸'],
  ['fr', '🇫🇷'],
  ['de', '🇩🇪'],
  ['it', '🇮🇹'],
  ['nl', '🇳🇱'],
  ['cs', '🇨🇿'],
  ['sv', '🇸🇪'],
]);

export function LanguageFlag({ language }: { language: string }) {
  const flag = LANGUAGE_FLAGS.get(language);
  if (!flag) return <span aria-hidden>🌐</span>;
  return (
    <span className="language-flag" data-language={language} aria-hidden>
      {flag}
    </span>
  );
}

/*
 * Draws one chip for each interface language and marks the current one. The mark follows the store
 * and not the click, so it moves only once the language there has changed.
 */
import { languageActions } from '../../core/auth/languageSlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { Chip } from '../../kit/chips/Chip';
import { LANGUAGE_OPTIONS } from '../../texts/languages';
import './LanguageChips.css';

/** A click changes the interface language at once. */
export function LanguageChips() {
  const dispatch = useAppDispatch();
  // Compared with each option's `value`; a language that is not among the options leaves all chips
  // unmarked.
  const language = useAppSelector(state => state.language.language);
  return (
    <div className="language-chips">
      {LANGUAGE_OPTIONS.map(({ value, label }) => (
        <Chip
          key={value}
          text={<span lang={value}>{label}</span>}
          active={value === language}
          ariaPressed={value === language}
          onClick={() => void dispatch(languageActions.changeAppLanguage(value))}
        />
      ))}
    </div>
  );
}

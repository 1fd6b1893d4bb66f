import { languageActions } from '../../core/auth/languageSlice';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { Chip } from '../../kit/base/chips/Chip';
import { SettingsSection } from '../../kit/base/pageParts/SettingsSection';
import { LANGUAGE_OPTIONS } from '../../texts/language';
import './LanguageTab.css';

export function LanguageTab() {
  const { t, tLocationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const language = useAppSelector(state => state.language.language);
  return (
    <SettingsSection
      title={t('Language', { ns: 'account' })}
      subtitle={tLocationLabel('languageSitePermissionTitle', { ns: 'permissions' })}
      collapsible={false}
    >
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
    </SettingsSection>
  );
}

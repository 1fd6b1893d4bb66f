/*
 * Frames the language chips as a settings section whose subtitle goes through the label
 * preferences, so it can use the user's own word for a location.
 */
import { useLabelPreferences } from '../../core/labels';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { LanguageChips } from './LanguageChips';

export function LanguageTab() {
  const { t, tLocationLabel } = useLabelPreferences();
  return (
    <SettingsSection
      title={t('Language', { ns: 'account' })}
      subtitle={tLocationLabel('languageSitePermissionTitle', { ns: 'permissions' })}
      collapsible={false}
    >
      <LanguageChips />
    </SettingsSection>
  );
}

import { useTranslation } from 'react-i18next';
import { ChoiceRows } from '~/ui/controls/ChoiceRows';
import { AccountPage } from '../AccountPage';
import { SettingsSection } from './SettingsRow';
import { useAccountSettings } from './useAccountSettings';

/** Language and the way in which conversations begin, each with all its values in sight. */
export function GeneralSettingsPage() {
  const { t } = useTranslation();
  const settings = useAccountSettings();
  return (
    <AccountPage title={t('MyAccountGeneralSettings')} name="general">
      <SettingsSection title={t('MyAccountLanguage')}>
        <ChoiceRows
          label={t('MyAccountLanguage')}
          options={settings.languageOptions}
          value={settings.appLanguage}
          onChoose={settings.handleLanguageChange}
        />
      </SettingsSection>
      <SettingsSection title={t('MyAccountDefaultConversationMode')}>
        <ChoiceRows
          label={t('MyAccountDefaultConversationMode')}
          options={settings.conversationModeOptions}
          value={settings.defaultConversationMode}
          disabled={settings.modeSaving}
          onChoose={(key) => void settings.handleConversationModeChange(key)}
        />
      </SettingsSection>
    </AccountPage>
  );
}

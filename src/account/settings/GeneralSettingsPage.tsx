import { useTranslation } from 'react-i18next';
import { AccountPage } from '../AccountPage';
import { ChoiceList } from './ChoiceList';
import { useAccountSettings } from './useAccountSettings';

/** Language and the way in which conversations begin, each with all its values in sight. */
export function GeneralSettingsPage() {
  const { t } = useTranslation();
  const settings = useAccountSettings();
  return (
    <AccountPage title={t('MyAccountGeneralSettings')} name="general">
      <ChoiceList
        title={t('MyAccountLanguage')}
        options={settings.languageOptions}
        value={settings.appLanguage}
        onChoose={settings.handleLanguageChange}
      />
      <ChoiceList
        title={t('MyAccountDefaultConversationMode')}
        options={settings.conversationModeOptions}
        value={settings.defaultConversationMode}
        disabled={settings.modeSaving}
        onChoose={(key) => void settings.handleConversationModeChange(key)}
      />
    </AccountPage>
  );
}

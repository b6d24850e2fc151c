import { useTranslation } from 'react-i18next';
import { ListRow } from '~/ui/controls/ListRow';
import { AccountPage } from '../AccountPage';
import { SettingsSection } from './SettingsRow';
import { useAccountSettings } from './useAccountSettings';

interface ChoiceProps {
  title: string;
  options: { key: string; label: string }[];
  value: string;
  disabled?: boolean;
  onChoose: (key: string) => void;
}

const Choice = ({ title, options, value, disabled, onChoose }: ChoiceProps) => (
  <SettingsSection title={title}>
    <div role="radiogroup" aria-label={title}>
      {options.map(({ key, label }) => (
        <ListRow
          key={key}
          role="radio"
          aria-checked={key === value}
          isSelected={key === value}
          title={label}
          disabled={disabled}
          onClick={() => onChoose(key)}
        />
      ))}
    </div>
  </SettingsSection>
);

/** Language and the way in which conversations begin, each with all its values in sight. */
export function GeneralSettingsPage() {
  const { t } = useTranslation();
  const settings = useAccountSettings();
  return (
    <AccountPage title={t('MyAccountGeneralSettings')} name="general">
      <Choice
        title={t('MyAccountLanguage')}
        options={settings.languageOptions}
        value={settings.appLanguage}
        onChoose={settings.handleLanguageChange}
      />
      <Choice
        title={t('MyAccountDefaultConversationMode')}
        options={settings.conversationModeOptions}
        value={settings.defaultConversationMode}
        disabled={settings.modeSaving}
        onChoose={(key) => void settings.handleConversationModeChange(key)}
      />
    </AccountPage>
  );
}

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Button } from '~/ui/controls/Button';
import { AccountPage } from '../AccountPage';
import { useIsInternalUser } from '../service/useIsInternalUser';
import { useUserProfile } from '../service/useUserProfile';
import { AboutRows } from './AboutRows';
import { confirmAndLogOut } from './logout/confirmAndLogOut';
import { PermissionRows } from './PermissionRows';
import { SettingsChoice } from './SettingsChoice';
import { SettingsRow, SettingsSection } from './SettingsRow';
import { useAccountSettings } from './useAccountSettings';
import './AccountOverviewPage.css';

const FEATURES = [
  ['/personalCenter/memory', 'MemoryManagementEntry'],
  ['/personalCenter/wechat-duzediv', 'MyAccountWechatPavix'],
  ['/personalCenter/feedback', 'MySettingsFeedback'],
];

type Setting = 'language' | 'mode';

/** All that can be set, and the way out. */
function SettingsOverview() {
  const { t } = useTranslation();
  const { openPage } = useOpenPage();
  const { email } = useUserProfile();
  const settings = useAccountSettings();
  const [open, setOpen] = useState<Setting>();
  const choices = {
    language: {
      title: t('MyAccountLanguage'),
      options: settings.languageOptions,
      value: settings.appLanguage,
      choose: settings.handleLanguageChange,
    },
    mode: {
      title: t('MyAccountDefaultConversationMode'),
      options: settings.conversationModeOptions,
      value: settings.defaultConversationMode,
      choose: settings.handleConversationModeChange,
    },
  };
  const labelOf = ({ options, value }: (typeof choices)[Setting]) =>
    options.find(({ key }) => key === value)?.label;
  const { choose, ...choice } = choices[open ?? 'language'];
  return (
    <div className="settings-overview">
      <SettingsSection title={t('MySettingsGeneral')}>
        <SettingsRow
          label={t('MySettingsLanguage')}
          value={labelOf(choices.language)}
          onClick={() => setOpen('language')}
        />
        <SettingsRow
          label={t('MyAccountDefaultConversationMode')}
          value={labelOf(choices.mode)}
          onClick={() => setOpen('mode')}
        />
      </SettingsSection>
      <SettingsSection title={t('MySettingsNotifications')}>
        <SettingsRow
          label={t('MySettingsEmail')}
          value={email || t('MySettingsEmailEmpty')}
          onClick={() => openPage('/personalCenter/notification', { independent: true })}
        />
      </SettingsSection>
      <SettingsSection title={t('MyAccountAuthorization')}>
        <PermissionRows />
      </SettingsSection>
      <SettingsSection title={t('MySettingsFeaturesAndFeedback')}>
        {FEATURES.map(([path, labelKey]) => (
          <SettingsRow key={path} label={t(labelKey)} onClick={() => openPage(path, { independent: true })} />
        ))}
      </SettingsSection>
      <SettingsSection title={t('MyAccountAbout')}>
        <AboutRows />
      </SettingsSection>
      <Button kind="dangerous" className="settings-overview__logout" onClick={() => void confirmAndLogOut()}>
        {t('MyAccountLogout')}
      </Button>
      <SettingsChoice
        choice={open && { ...choice, cancelText: t('151548') }}
        disabled={settings.modeSaving}
        onClose={() => setOpen(undefined)}
        onSelect={(key) => {
          setOpen(undefined);
          void choose(key);
        }}
      />
    </div>
  );
}

export function AccountOverviewPage() {
  const { t } = useTranslation();
  const owner = useOwnerKey();
  useIsInternalUser();
  return (
    <AccountPage title={t('MyPageSettings')} name="overview">
      <SettingsOverview key={owner} />
    </AccountPage>
  );
}

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Button } from '~/ui/controls/Button';
import { AccountPage } from '../AccountPage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { useIsInternalUser } from '../service/useIsInternalUser';
import { useUserProfile } from '../service/useUserProfile';
import { AboutRows } from './AboutRows';
import { confirmAndLogOut } from './logout/confirmAndLogOut';
import { PermissionRows } from './PermissionRows';
import { SettingsChoice } from './SettingsChoice';
import { SettingsRow, SettingsSection } from './SettingsRow';
import { useAccountSettings } from './useAccountSettings';
import './AccountOverviewPage.css';

const QuickProfileSheet = lazyComponent(() =>
  import('../profile/QuickProfileSheet').then((m) => m.QuickProfileSheet),
);

const FEATURES = [
  ['/personalCenter/memory', 'MemoryManagementEntry'],
  ['/personalCenter/wechat-duzediv', 'MyAccountWechatPavix'],
  ['/personalCenter/feedback', 'MySettingsFeedback'],
];

type Setting = 'language' | 'mode';

/** All that can be set, and the way out. */
function SettingsOverview({ beginsWithProfile }: { beginsWithProfile: boolean }) {
  const { t } = useTranslation();
  const { openPage } = useOpenPage();
  const profile = useUserProfile();
  const [isEditing, setEditing] = useState(beginsWithProfile);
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
          value={profile.email || t('MySettingsEmailEmpty')}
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
      {beginsWithProfile && (
        <LazyPart onClose={() => setEditing(false)}>
          <QuickProfileSheet visible={isEditing} profile={profile} onClose={() => setEditing(false)} />
        </LazyPart>
      )}
    </div>
  );
}

export function AccountOverviewPage() {
  const { t } = useTranslation();
  const owner = useOwnerKey();
  const [query] = useSearchParams();
  // The address speaks to whoever opened it, not to who signs in later.
  const [editor] = useState(query.get('editProfile') === '1' ? owner : undefined);
  useIsInternalUser();
  return (
    <AccountPage title={t('MyPageSettings')} name="overview">
      <SettingsOverview key={owner} beginsWithProfile={owner === editor} />
    </AccountPage>
  );
}

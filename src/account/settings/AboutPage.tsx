import { useTranslation } from 'react-i18next';
import { AccountPage } from '../AccountPage';
import { AboutRows } from './AboutRows';
import { SettingsSection } from './SettingsRow';

export function AboutPage() {
  const { t } = useTranslation();
  return (
    <AccountPage title={t('MyAccountAbout')} name="about">
      <SettingsSection>
        <AboutRows />
      </SettingsSection>
    </AccountPage>
  );
}

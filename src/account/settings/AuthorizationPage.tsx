import { useTranslation } from 'react-i18next';
import { AccountPage } from '../AccountPage';
import { PermissionRows } from './PermissionRows';
import { SettingsSection } from './SettingsRow';

export function AuthorizationPage() {
  const { t } = useTranslation();
  return (
    <AccountPage title={t('MyAccountAuthorization')} name="authorization">
      <SettingsSection>
        <PermissionRows />
      </SettingsSection>
    </AccountPage>
  );
}

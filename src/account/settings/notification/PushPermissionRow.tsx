import { useCallback, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { getPrivacyPermission } from '~/app/host/hostBridge';
import { showToast } from '~/ui/showToast';
import { useReturn } from '~/ui/useReturn';
import { SettingsRow, SettingsSection } from '../SettingsRow';
import { openPermission } from '../usePrivacyPermissions';

/** Whether the phone lets the application send notices; it leads to the phone's own setting. */
export function PushPermissionRow() {
  const { t } = useTranslation();
  const [isGranted, setGranted] = useState(false);
  const read = useCallback(() => {
    try {
      const answer = getPrivacyPermission();
      const permissions: unknown = typeof answer === 'string' ? JSON.parse(answer) : answer;
      setGranted(recordOf(permissions).notification === true);
    } catch {
      setGranted(false);
      void showToast(t('MyAccountPermissionLoadFailed'), { icon: 'fail' });
    }
  }, [t]);
  useEffect(read, [read]);
  useReturn(read);
  return (
    <SettingsSection>
      <SettingsRow
        label={t('MyAccountNotificationPushLabel')}
        value={t(isGranted ? 'MyAccountAuthorizationGranted' : 'MyAccountAuthorizationDenied')}
        isEnabled={isGranted}
        onClick={() => openPermission('notification')}
      />
    </SettingsSection>
  );
}

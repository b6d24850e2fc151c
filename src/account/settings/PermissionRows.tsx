import { useTranslation } from 'react-i18next';
import { SettingsRow } from './SettingsRow';
import { type PermissionKind, usePrivacyPermissions } from './usePrivacyPermissions';

const KINDS: [PermissionKind, labelKey: string][] = [
  ['camera', 'MyAccountCamera'],
  ['recording', 'MyAccountMicrophone'],
  ['location', 'MyAccountLocation'],
  ['album', 'MyAccountAlbum'],
];

/** What the application may use of the phone; each row leads to the phone's own setting. */
export function PermissionRows() {
  const { t } = useTranslation();
  const { permissions, change } = usePrivacyPermissions();
  const valueOf = (kind: PermissionKind) => {
    if (permissions[kind] === true) return t('MySettingsPermissionEnabled');
    return permissions[kind] === false ? t('MySettingsPermissionDisabled') : '';
  };
  return KINDS.map(([kind, labelKey]) => (
    <SettingsRow
      key={kind}
      label={t(labelKey)}
      value={valueOf(kind)}
      isEnabled={permissions[kind] === true}
      onClick={() => change(kind)}
    />
  ));
}

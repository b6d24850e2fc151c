import { useCallback, useEffect, useState } from 'react';
import { type Fields, isRecord, recordOf } from '~/app/base/records/read';
import { getPrivacyPermission, setPrivacyPermission } from '~/app/host/hostBridge';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { useReturn } from '~/ui/useReturn';

export type PermissionKind = 'camera' | 'recording' | 'location' | 'album';

/** Some hosts answer by an event. */
function findHandler() {
  const handler = window.webkit?.messageHandlers?.orvexRemake;
  return window.__orvexCreativeShareSupported && handler?.postMessage ? handler : undefined;
}

function ask(): Fields | undefined {
  try {
    const answer = getPrivacyPermission();
    const permissions: unknown = typeof answer === 'string' ? JSON.parse(answer) : answer;
    return isRecord(permissions) ? permissions : undefined;
  } catch {
    return undefined;
  }
}

/** Opens the phone's own setting for it, or says where else to look. */
export function openPermission(permission: string): void {
  if (!setPrivacyPermission(permission)) void showToast(translate('MyAccountPermissionTip'));
}

/** What the phone lets the application do, asked again whenever the reader may have changed it. */
export function usePrivacyPermissions() {
  const [permissions, setPermissions] = useState<Fields>({});

  const read = useCallback(() => {
    const handler = findHandler();
    if (handler) handler.postMessage?.({ action: 'privacyPermissions' });
    else setPermissions((before) => ask() ?? before);
  }, []);
  useEffect(() => {
    const take = (event: Event) => setPermissions(recordOf((event as CustomEvent<unknown>).detail));
    window.addEventListener('orvex:privacy-permissions', take);
    read();
    return () => window.removeEventListener('orvex:privacy-permissions', take);
  }, [read]);
  useReturn(read);

  /** Opens the phone's own setting for it. */
  const change = (permission: PermissionKind) => {
    const handler = findHandler();
    if (handler) handler.postMessage?.({ action: 'privacyPermissions', permission });
    else openPermission(permission);
  };
  return { permissions, change };
}

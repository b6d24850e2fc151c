import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { logout } from '~/app/host/hostBridge';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import {
  currentDeactivationScope,
  deactivateAccount,
  isDeactivationScopeCurrent,
  writeDeactivationStatus,
} from '~/app/net/userDeactivation';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { clearAccountState } from '../logout/clearAccountState';

/** Long enough to read the farewell. */
const FAREWELL_MS = 1200;

/** Gives up the account for good. What the service has cancelled is cancelled here, too, whoever watches. */
async function cancelAccount(reason: string): Promise<void> {
  const { data } = await withTimeLimit((signal) => deactivateAccount(reason, signal));
  clearAccountState();
  writeDeactivationStatus({ isDeactivated: true, deactivatedAt: data.deactivatedAt });
}

/** The way out for good: two questions, the reason, and the log-out. `start` begins it. */
export function useAccountCancellation() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const [isOpen, setIsOpen] = useState(false);
  const farewell = useRef<ReturnType<typeof setTimeout>>(undefined);
  const close = () => {
    clearTimeout(farewell.current);
    setIsOpen(false);
  };
  const { busyId, run } = useBusyAction(close);
  useEffect(() => () => clearTimeout(farewell.current), []);

  const start = async () => {
    trackEvent('personal.center.account-cancel');
    const isSure = await confirm({
      title: t('MyAccountCancellationConfirmTitle'),
      content: t('MyAccountCancellationConfirmContent'),
      cancelText: t('151548'),
      confirmText: t('MyAccountCancellationEntry'),
      isDangerous: true,
    });
    if (!isSure) return;
    const isQuiteSure = await confirm({
      title: t('MyAccountCancellationFinalTitle'),
      content: t('MyAccountCancellationFinalContent'),
      cancelText: t('MyAccountCancellationCancel'),
      confirmText: t('MyAccountCancellationSubmit'),
      isDangerous: true,
    });
    if (isQuiteSure) setIsOpen(true);
  };

  /** The chat tells whoever comes back that the account is gone. */
  const leave = () => {
    const scope = currentDeactivationScope();
    farewell.current = setTimeout(() => {
      if (!isDeactivationScopeCurrent(scope)) return;
      logout();
      if (isDeactivationScopeCurrent(scope)) void navigate('/', { replace: true });
    }, FAREWELL_MS);
  };
  const submit = (reason: string) =>
    void run('cancel', () => cancelAccount(reason), {
      tell: () => void showToast(t('MyAccountCancellationSuccessToast')),
      onSuccess: () => {
        close();
        leave();
      },
      onError: () => void showToast(t('MyAccountCancellationFailed')),
    });
  return {
    start,
    sheet: { visible: isOpen, isSubmitting: busyId !== null, onSubmit: submit, onClose: close },
  };
}

import { logout } from '~/app/host/hostBridge';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import {
  getAccountScope,
  invalidateAccountScope,
  isAccountScopeCurrent,
  isAccountScopeReadable,
} from '~/app/net/accountScope';
import { translate } from '~/i18n/translate';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { clearAccountState } from './clearAccountState';

async function askAndLogOut(): Promise<void> {
  const scope = getAccountScope();
  trackEvent('personal.center.logout');
  const isSure = await confirm({
    title: translate('MyAccountLogoutConfirmTitle'),
    content: `${translate('MyAccountLogoutConfirmContent')}\n${translate('MyAccountLogoutKeepsFiles')}`,
    cancelText: translate('151548'),
    confirmText: translate('MyAccountLogout'),
  });
  if (!isSure || !isAccountScopeReadable(scope) || !clearAccountState()) return;
  const retired = invalidateAccountScope({ retireReads: true });
  const isOurs = () => isAccountScopeCurrent(retired);
  // Once more, unless the first call did change the user.
  const isDone = logout() || (isOurs() && logout());
  // Refused, or in a plain browser: the page goes on, as after a fresh start.
  if (isDone || !isOurs()) return;
  invalidateAccountScope();
  void showToast(translate('work.operationFailed'), { icon: 'fail' });
}

let isRunning = false;

/** The phone takes over afterwards: it knows who comes next. */
export async function confirmAndLogOut(): Promise<void> {
  if (isRunning) return;
  isRunning = true;
  await askAndLogOut().finally(() => {
    isRunning = false;
  });
}

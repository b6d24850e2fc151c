import { Suspense } from 'react';
import { Outlet, useLocation } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { translate } from '~/i18n/translate';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { RouteAppHeader } from '~/ui/header/RouteAppHeader';
import { RouteAppHeaderShellContext, useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { StatusPanel } from '~/ui/StatusPanel';
import './AccountFlowLayout.css';

const reloadWholePage = () => window.location.reload();

function AccountFlowSkeleton() {
  return (
    <div className="orvex-account-flow__skeleton" role="status" aria-label={translate('loading')}>
      <span />
      <span />
      <span />
    </div>
  );
}

function AccountFlowError({ reloadPage }: { reloadPage: () => void }) {
  return (
    <div className="orvex-account-flow__error">
      <StatusPanel
        role="alert"
        title={translate('Error')}
        actions={[{ label: translate('Retry'), onClick: reloadPage, primary: true }]}
      />
    </div>
  );
}

/** One title bar for points and recharge, so that it stands while either loads, and when either fails. */
export function AccountFlowLayout({ reloadPage = reloadWholePage }: { reloadPage?: () => void }) {
  const { pathname } = useLocation();
  const isRecharge = /\/upgradePlan\/?$/i.test(pathname);
  const title = translate(isRecharge ? 'UpgradeSubscription' : 'MyPoints');
  const back = useStepBack();
  const { showRouteAppHeader } = useRouteAppHeader({ title, onBack: back, nativeMode: 'full' });
  return (
    <div
      className={`orvex-account-flow${showRouteAppHeader ? ' orvex-account-flow--header' : ''}`}
      style={isRecharge ? { background: 'var(--orvex-surface)' } : undefined}
    >
      {showRouteAppHeader && <RouteAppHeader title={title} onBack={back} />}
      <div className="orvex-account-flow__body">
        <RouteAppHeaderShellContext value={{ showRouteAppHeader }}>
          <ErrorCatcher key={pathname} fallback={() => <AccountFlowError reloadPage={reloadPage} />}>
            <Suspense fallback={<AccountFlowSkeleton />}>
              <Outlet />
            </Suspense>
          </ErrorCatcher>
        </RouteAppHeaderShellContext>
      </div>
    </div>
  );
}

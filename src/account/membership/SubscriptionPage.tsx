import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Navigate, useLocation } from 'react-router';
import { getDebugMode } from '~/app/base/debugMode';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { AccountPage } from '../AccountPage';
import { AgreementView } from './agreement/AgreementView';
import { CancelView } from './CancelView';
import { ManageView } from './ManageView';
import type { MembershipPlan } from './membershipPlans';
import { PlanCatalogue } from './plans/PlanCatalogue';
import { ResultView } from './ResultView';
import { isSubscriptionActive } from './subscriptionState';
import { useSubscriptionState } from './useSubscriptionState';

const SubscriptionDebugPanel = lazyComponent(() =>
  import('./SubscriptionDebugPanel').then((m) => m.SubscriptionDebugPanel),
);

const TITLES: Partial<Record<string, string>> = {
  manage: 'SubscriptionManageTitle',
  cancel: 'SubscriptionCancelPageTitle',
  agreement: 'SubscriptionAgreementPageTitle',
};

function Membership() {
  const { t } = useTranslation();
  const view = useLocation().pathname.replace(/^.*\/(?=.)|\/$/g, '');
  const state = useSubscriptionState();
  const [wanted, setWanted] = useState<MembershipPlan>();

  const choose = () => {
    if (view === 'agreement') return <AgreementView />;
    if (view === 'result') return <ResultView state={state} />;
    if (view !== 'manage' && view !== 'cancel')
      return <PlanCatalogue state={state} wanted={wanted} setWanted={setWanted} />;
    // There is nothing to manage.
    if (!isSubscriptionActive(state)) return <Navigate to="/personalCenter/subscription" replace />;
    return view === 'manage' ? <ManageView state={state} /> : <CancelView state={state} />;
  };
  return (
    <AccountPage title={t(TITLES[view] ?? 'SubscriptionTitle')} name="subscription">
      {choose()}
      {getDebugMode().value && (
        <LazyPart ifFails="line">
          <SubscriptionDebugPanel />
        </LazyPart>
      )}
    </AccountPage>
  );
}

/** A membership, from the choice of a plan to its end; the last part of the address says which step. */
export const SubscriptionPage = () => <Membership key={useOwnerKey()} />;

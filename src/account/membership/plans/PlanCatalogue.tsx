import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { isRecord } from '~/app/base/records/read';
import { ServiceError } from '~/app/net/callService';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { PageHero } from '../../PageHero';
import { useForgetPoints } from '../../points/useForgetPoints';
import { subscribeToPlan } from '../changeSubscription';
import type { MembershipPlan } from '../membershipPlans';
import type { SubscriptionState } from '../subscriptionState';
import './PlanCatalogue.css';
import { PlanCarousel } from './PlanCarousel';
import { PlanFaq } from './PlanFaq';
import { SubscribeDialog } from './SubscribeDialog';

interface PlanCatalogueProps {
  state: SubscriptionState;
  /** What the user is about to subscribe to; it outlives a look at the agreement. */
  wanted: MembershipPlan | undefined;
  setWanted: (plan: MembershipPlan | undefined) => void;
}

/** What there is to subscribe to. */
export function PlanCatalogue({ state, wanted, setWanted }: PlanCatalogueProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  useForgetPoints();
  const close = () => setWanted(undefined);
  const { busyId, run } = useBusyAction(close);
  const subscribe = ({ id }: MembershipPlan) =>
    void run('subscribe', () => subscribeToPlan(id), {
      tell: () => void showToast(t('SubscriptionSubscribeSuccess'), { icon: 'success' }),
      onSuccess: () => {
        close();
        void navigate('/personalCenter/subscription/result?status=success');
      },
      onError: (error) => {
        close();
        // Told as failed, it would be paid for twice. A gateway's own page is no answer either.
        if (error instanceof ServiceError && isRecord(error.reply))
          void showToast(t('UpgradePlanCreateFailed'), { icon: 'fail' });
        else void confirm({ content: t('subscriptionUnknown'), isNotice: true });
      },
    });
  return (
    <>
      <PageHero title={t('SubscriptionTitle')} text={t('SubscriptionSubtitle')} />
      <PlanCarousel state={state} first={wanted?.id} onSubscribe={setWanted} />
      <p className="plan-catalogue__note">{t('SubscriptionPaymentMethods')}</p>
      <PlanFaq />
      <p className="plan-catalogue__note">{t('UpgradePlanAutoRenew')}</p>
      <SubscribeDialog
        visible={!!wanted}
        isBusy={busyId !== null}
        onConfirm={() => wanted && subscribe(wanted)}
        onClose={close}
      />
    </>
  );
}

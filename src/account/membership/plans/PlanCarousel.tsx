import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Tabs } from '~/ui/controls/Tabs';
import { type MembershipPlan, PAID_PLANS, planNameKey } from '../membershipPlans';
import type { SubscriptionState } from '../subscriptionState';
import { createPlanTrack, type PlanTrack } from './createPlanTrack';
import { PlanCard } from './PlanCard';
import './PlanCarousel.css';

const COPIES = [0, 1, 2];
const HOME_COPY = 1;

const placeOf = (id: string | null | undefined) => PAID_PLANS.findIndex((plan) => plan.id === id);

interface PlanCarouselProps {
  state: SubscriptionState;
  /** With which plan it begins, in place of the user's own. */
  first: string | undefined;
  onSubscribe: (plan: MembershipPlan) => void;
}

/** All plans that one pays for, in a row without an end. */
export function PlanCarousel({ state, first, onSubscribe }: PlanCarouselProps) {
  const { t } = useTranslation();
  const [card, setCard] = useState(0);
  const track = useRef<PlanTrack>(undefined);
  const attach = useCallback((frame: HTMLElement | null) => {
    if (!frame) return undefined;
    const created = createPlanTrack(frame, PAID_PLANS.length, setCard);
    track.current = created;
    return () => created.end();
  }, []);
  const beginning = useRef(first);
  useLayoutEffect(() => {
    const place = placeOf(beginning.current ?? state.planId);
    beginning.current = undefined;
    if (place >= 0) track.current?.show(place, false);
  }, [state.planId]);
  return (
    <>
      <Tabs
        isFlush
        label={t('SubscriptionTitle')}
        tabs={PAID_PLANS.map((plan) => ({ id: plan.id, label: t(planNameKey(plan)) }))}
        chosen={PAID_PLANS[card].id}
        onChoose={(id) => track.current?.show(placeOf(id), true)}
      />
      <div className="plan-carousel" ref={attach}>
        <div className="plan-carousel__track">
          {COPIES.map((copy) =>
            PAID_PLANS.map((plan) => (
              // The others only fill the edges while the row moves.
              <div key={`${copy} ${plan.id}`} inert={copy !== HOME_COPY}>
                <PlanCard plan={plan} state={state} onSubscribe={onSubscribe} />
              </div>
            )),
          )}
        </div>
      </div>
    </>
  );
}

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { Tabs } from '~/ui/controls/Tabs';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { AccountIconSet } from '../../my/AccountIconSet';
import type { GrowthWheel } from '../growthRecords';
import { GrowthSheet } from '../GrowthSheet';
import type { GrowthPlan } from '../useGrowthPlan';
import { type DrawOutcome, useDrawRequest } from './useDrawRequest';
import { useWheelDraw } from './useWheelDraw';
import { WheelDrawing } from './WheelDrawing';
import { WheelPrizes } from './WheelPrizes';
import './WheelSheet.css';

const { GiftIcon } = AccountIconSet;

interface WheelSheetProps {
  plan: GrowthPlan;
  wheel: GrowthWheel | null;
  /** Draws that are left. */
  chances: number;
  visible: boolean;
  onClose: () => void;
  onShowProgress: () => void;
}

interface WheelStageProps extends Pick<WheelSheetProps, 'plan' | 'wheel' | 'chances'> {
  draw: () => Promise<DrawOutcome>;
}

function WheelStage({ plan, wheel, chances, draw }: WheelStageProps) {
  const { t } = useTranslation();
  const { poolCode = '', slices = [] } = wheel ?? {};
  const isReady = !!poolCode && slices.length > 0 && chances > 0 && !plan.mutationKey && !plan.refreshFailed;
  const { phase, disc, drawnSlices, canDraw, spinGrowthWheel, collect } = useWheelDraw({
    slices,
    isReady,
    draw,
  });
  if (phase.is === 'result') {
    return (
      <div className="wheel-stage">
        <span className="wheel-stage__gift">
          <GiftIcon />
        </span>
        <div role="status">
          <p>{t('growthPlanWheelCongratulations')}</p>
          <h3>{phase.text}</h3>
        </div>
        <Button kind="filled" onClick={collect}>
          {t('growthPlanWheelCollect')}
        </Button>
      </div>
    );
  }
  const isSpinning = phase.is === 'spinning';
  return (
    <div className="wheel-stage">
      <div className="wheel-stage__wheel" aria-busy={isSpinning}>
        {drawnSlices.length > 0 && <WheelDrawing ref={disc} slices={drawnSlices} />}
        <span className="wheel-stage__pointer" aria-hidden />
        <button
          type="button"
          className="wheel-stage__go"
          aria-label={t('growthPlanWheelGo')}
          {...pressableWhen(canDraw, () => void spinGrowthWheel())}
        >
          {t(isSpinning ? 'growthPlanWheelSpinning' : 'growthPlanWheelGo')}
          {!isSpinning && <small>{t('growthPlanWheelGoHint')}</small>}
        </button>
      </div>
      <p>{t('growthPlanWheelChanceCount', { count: chances })}</p>
    </div>
  );
}

/** The wheel on which the draws of the month are used. */
export function WheelSheet({ plan, wheel, chances, visible, onClose, onShowProgress }: WheelSheetProps) {
  const { t } = useTranslation();
  const [openings, setOpenings] = useState(0);
  const draw = useDrawRequest(plan, wheel?.poolCode ?? '');
  const close = () => {
    // What the wheel was about to show goes with it.
    setOpenings((count) => count + 1);
    onClose();
  };
  return (
    <GrowthSheet
      title={t('growthPlanWheelTitle')}
      description={t('growthPlanWheelDesc')}
      visible={visible}
      onClose={close}
    >
      <Tabs
        isFlush
        label={t('growthPlanWheelTitle')}
        tabs={[
          { id: 'progress', label: t('growthPlanWheelProgressTab') },
          { id: 'draw', label: t('growthPlanWheelDrawTab') },
        ]}
        chosen="draw"
        onChoose={(tab) => {
          if (tab === 'draw') return;
          close();
          onShowProgress();
        }}
      />
      <WheelStage key={openings} plan={plan} wheel={wheel} chances={chances} draw={draw} />
      <WheelPrizes slices={wheel?.slices ?? []} streak={plan.streak} />
    </GrowthSheet>
  );
}

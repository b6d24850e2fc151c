import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { wantsStillness } from '~/app/base/glide';
import { useLatest } from '~/app/net/useLatest';
import { showToast } from '~/ui/showToast';
import type { GrowthWheelSlice } from '../growthRecords';
import { reasonOf } from '../useGrowthRecords';
import type { DrawOutcome } from './useDrawRequest';
import { formatWheelPrize, wheelLandingAngle } from './wheelSlices';

const LANDING_MS = 3200;
const STEP_MS = 50;
const STEP_DEGREES = 30;

type Phase =
  | { is: 'idle' }
  /** With the slices of the tap: they decide where the wheel stops, whatever the service offers by then. */
  | { is: 'spinning'; slices: GrowthWheelSlice[] }
  | { is: 'result'; text: string };

interface WheelDrawOptions {
  slices: GrowthWheelSlice[];
  /** Nothing else stands in the way. */
  isReady: boolean;
  draw: () => Promise<DrawOutcome>;
}

/** Turns the wheel while a prize is drawn, and on to that prize. Ends quietly with the sheet. */
export function useWheelDraw({ slices, isReady, draw }: WheelDrawOptions) {
  const { t } = useTranslation();
  const latest = useLatest();
  const [phase, setPhase] = useState<Phase>({ is: 'idle' });
  const disc = useRef<SVGSVGElement>(null);
  const angle = useRef(0);
  // Taps come faster than drawings.
  const isDrawing = useRef(false);
  const spin = useRef<ReturnType<typeof setInterval>>(undefined);
  const landing = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(
    () => () => {
      clearInterval(spin.current);
      clearTimeout(landing.current);
    },
    [],
  );

  const applyWheelRotation = (degrees: number, transition = 'none') => {
    angle.current = degrees;
    if (disc.current) Object.assign(disc.current.style, { transition, transform: `rotate(${degrees}deg)` });
  };

  const finish = (next: Phase) => {
    isDrawing.current = false;
    setPhase(next);
  };

  const showResult = (text: string) => {
    finish({ is: 'result', text });
    // The prize itself stands in the middle.
    void showToast(text, { icon: 'success', position: 'top' });
  };

  const canDraw = isReady && phase.is !== 'spinning';

  const spinGrowthWheel = async (): Promise<void> => {
    if (!canDraw || isDrawing.current) return;
    const isHere = latest();
    isDrawing.current = true;
    setPhase({ is: 'spinning', slices });
    if (!wantsStillness())
      spin.current = setInterval(() => applyWheelRotation(angle.current + STEP_DEGREES), STEP_MS);
    const { result, failure } = await draw();
    if (!isHere()) return;
    clearInterval(spin.current);
    if (!result) {
      finish({ is: 'idle' });
      if (failure) void showToast(reasonOf(failure) || t('growthPlanActionFailed'), { icon: 'fail' });
      return;
    }

    const position = slices.findIndex(({ id }) => id && id === result.prizeCode);
    const slice = position < 0 ? undefined : slices[position];
    const text =
      result.prizeName ||
      (slice && formatWheelPrize(slice, t)) ||
      result.message ||
      t('growthPlanWheelCongratulations');
    if (!slice || wantsStillness()) {
      showResult(text);
      return;
    }
    applyWheelRotation(
      wheelLandingAngle(angle.current, position, slices.length),
      `transform ${LANDING_MS}ms cubic-bezier(0.12, 0.72, 0.12, 1)`,
    );
    landing.current = setTimeout(() => showResult(text), LANDING_MS);
  };

  const collect = () => {
    angle.current = 0;
    setPhase({ is: 'idle' });
  };

  return {
    phase,
    disc,
    drawnSlices: phase.is === 'spinning' ? phase.slices : slices,
    canDraw,
    spinGrowthWheel,
    collect,
  };
}

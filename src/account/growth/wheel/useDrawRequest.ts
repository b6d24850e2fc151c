import { useRef } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
import { drawGrowthWheel, type GrowthDrawResult, GrowthPlanError } from '../growthPlanApi';
import type { GrowthPlan } from '../useGrowthPlan';

/** Neither when the draw didn't begin, or belongs to somebody who has gone. */
export interface DrawOutcome {
  result?: GrowthDrawResult;
  failure?: unknown;
}

/** Has a prize drawn. It outlives the wheel that shows it. */
export function useDrawRequest(plan: GrowthPlan, poolCode: string): () => Promise<DrawOutcome> {
  const pendingDrawRequestId = useRef<string>(undefined);
  return async () => {
    const requestId = (pendingDrawRequestId.current ??= newId());
    let failure: unknown;
    const result = await plan.runGrowthMutation('wheel', () => drawGrowthWheel(poolCode, requestId), {
      onError: (error) => {
        failure = error;
      },
    });
    // Without an answer nobody knows whether a prize was drawn: the next try asks for the same one.
    const isAnswered = failure instanceof GrowthPlanError ? failure.serverResponded : !!result;
    if (isAnswered) pendingDrawRequestId.current = undefined;
    if (failure) console.error('Growth plan wheel draw failed', failure);
    return { result, failure };
  };
}

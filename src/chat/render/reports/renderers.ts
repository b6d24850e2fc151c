/*
 * Maps an answer component's name to a function that imports it on demand.
 */
import type { LazyRenderers } from '~/chat/render/tree/AnswerRenderer';

export const reportRenderers: LazyRenderers = {
  'A2A.StrategyBackTestPdf': () => import('./StrategyBackTestPdf').then((m) => m.StrategyBackTestPdf),
};

import type { LazyRenderers } from '~/chat/render/tree/AnswerRenderer';

export const chartRenderers: LazyRenderers = {
  'A2A.Plotly': () => import('./ChartFigureBlock').then((m) => m.ChartFigureBlock),
  'A2A.CoWcbChart': () => import('./CoWcbChart').then((m) => m.CoWcbChart),
};

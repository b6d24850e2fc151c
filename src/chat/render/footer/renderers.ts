/*
 * Maps component names of an answer to loaders that import their module when called.
 */
import type { LazyRenderers } from '~/chat/render/tree/AnswerRenderer';

export const footerRenderers: LazyRenderers = {
  'A2A.Feedback': () => import('./AnswerFooter').then((m) => m.AnswerFooter),
  'A2A.CommandButtons': () => import('./CommandButtons').then((m) => m.CommandButtons),
};

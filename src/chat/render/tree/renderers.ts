import type { LazyRenderers } from './AnswerRenderer';

export const treeRenderers: LazyRenderers = {
  // Until the formatted text is there.
  'A2A.Markdown': () => import('./ThinkingText').then((m) => m.ThinkingText),
  'A2A.ThinkingText': () => import('./ThinkingText').then((m) => m.ThinkingText),
  'A2A.TextLoading': () => import('./TextLoading').then((m) => m.TextLoading),
  'A2A.ProgressResearch': () => import('./ProgressResearch').then((m) => m.ProgressResearch),
  'A2A.ThinkingCollapse': () => import('./ThinkingCollapse').then((m) => m.ThinkingCollapse),
  'A2A.ViewActionIcon': () => import('./ViewActionIcon').then((m) => m.ViewActionIcon),
  'A2A.ResetQuestion': () => import('./ResetQuestion').then((m) => m.ResetQuestion),
  'A2A.RecommendQuestions': () => import('./RecommendQuestions').then((m) => m.RecommendQuestions),
  'A2A.FromAi': () => import('./FromAi').then((m) => m.FromAi),
};

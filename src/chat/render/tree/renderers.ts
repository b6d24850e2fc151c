/*
 * Maps component names of an answer tree to functions that import the matching component on
 * demand. Nothing is loaded when the table is built; calling an entry starts its import, so an
 * answer pays only for the parts it contains.
 */
import type { LazyRenderers } from './AnswerRenderer';

/**
 * The keys are looked up as strings, so renaming one breaks the match with the nodes that carry
 * it. Each entry picks a named export and resolves to the component itself, not to its module.
 */
export const treeRenderers: LazyRenderers = {
  'A2A.ThinkingText': () => import('./parts/ThinkingText').then((m) => m.ThinkingText),
  'A2A.TextLoading': () => import('./parts/TextLoading').then((m) => m.TextLoading),
  'A2A.ProgressResearch': () => import('./parts/ProgressResearch').then((m) => m.ProgressResearch),
  'A2A.ThinkingCollapse': () => import('./ThinkingCollapse').then((m) => m.ThinkingCollapse),
  'A2A.ViewActionIcon': () => import('./ViewActionIcon').then((m) => m.ViewActionIcon),
  'A2A.ResetQuestion': () => import('./parts/ResetQuestion').then((m) => m.ResetQuestion),
  'A2A.RecommendQuestions': () => import('./parts/RecommendQuestions').then((m) => m.RecommendQuestions),
  'A2A.FromAi': () => import('./parts/FromAi').then((m) => m.FromAi),
  'A2A.DeepResearchReport': () => import('./parts/DeepResearchReport').then((m) => m.DeepResearchReport),
  'A2A.QAMessage': () => import('./parts/QAMessage').then((m) => m.QAMessage),
  'A2A.StrategyBackTestOpt': () => import('./parts/StrategyBackTestOpt').then((m) => m.StrategyBackTestOpt),
  'A2A.PresentFiles': () => import('~/files/viewers/PresentFiles').then((m) => m.PresentFiles),
  'A2A.SessionFiles': () => import('~/files/viewers/SessionFiles').then((m) => m.SessionFiles),
  'A2A.SkillFileTree': () => import('~/chat/skills/answer/SkillFileTree').then((m) => m.SkillFileTree),
  'A2A.MessagePublishSkillBanner': () =>
    import('~/chat/skills/answer/MessagePublishSkillBanner').then((m) => m.MessagePublishSkillBanner),
};

/*
 * Ties the component names in an answer's nodes to the code that draws them. Each entry is a
 * function that imports its module when called, so none of these modules is loaded for the table
 * alone.
 */
import type { LazyRenderers } from '~/chat/render/tree/AnswerRenderer';

/**
 * A key has to equal the node's componentName, prefix included, and may differ from the name of
 * the component: 'A2A.TaskList' is drawn by ResearchTaskList. The modules have named exports, so
 * each `then` picks the component out.
 */
export const stepRenderers: LazyRenderers = {
  'A2A.ToolCall': () => import('./toolCall/ToolCall').then((m) => m.ToolCall),
  'A2A.StrategyToolCall': () => import('./toolCall/StrategyToolCall').then((m) => m.StrategyToolCall),
  'A2A.ParamsMarquee': () => import('./ParamsMarquee').then((m) => m.ParamsMarquee),
  'A2A.AgentContainer': () => import('./agents/AgentContainer').then((m) => m.AgentContainer),
  'A2A.AgentUITreeState': () => import('./agents/AgentUITreeState').then((m) => m.AgentUITreeState),
  'A2A.DeepResearchPlan': () => import('./research/DeepResearchPlan').then((m) => m.DeepResearchPlan),
  'A2A.TaskList': () => import('./research/ResearchTaskList').then((m) => m.ResearchTaskList),
  'A2A.InformationSearch': () => import('./viewers/InformationSearch').then((m) => m.InformationSearch),
  'A2A.RemoteTable': () => import('./viewers/RemoteTable').then((m) => m.RemoteTable),
  'A2A.RemoteImage': () => import('./viewers/RemoteImage').then((m) => m.RemoteImage),
  'A2A.RemotePdf': () => import('~/files/viewers/LazyRemotePdf').then((m) => m.LazyRemotePdf),
  'A2A.RemoteWord': () => import('~/files/viewers/RemoteWord').then((m) => m.RemoteWord),
  'A2A.RemoteExcel': () => import('~/files/viewers/RemoteExcel').then((m) => m.RemoteExcel),
};

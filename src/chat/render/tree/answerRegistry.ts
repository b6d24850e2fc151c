import type { ComponentType } from 'react';
import { chartRenderers } from '~/chat/render/charts/renderers';
import { footerRenderers } from '~/chat/render/footer/renderers';
import { reportRenderers } from '~/chat/render/reports/renderers';
import { stepRenderers } from '~/chat/render/steps/renderers';
import { textRenderers } from '~/chat/render/text/renderers';
import { lazyComponent } from '~/ui/lazyComponent';
import type { AnswerRendererProps, LazyRenderers } from './AnswerRenderer';
import { treeRenderers } from './renderers';

/**
 * Components without an entry draw nothing: agents also send some that are meant for other clients, such as
 * A2A.PlanTree, A2A.FundChart, A2A.KeshChart, A2A.EntityButton, A2A.EntityData and A2A.StrategyBackTestChart.
 */
const loaders: LazyRenderers = {
  ...treeRenderers,
  ...textRenderers,
  ...stepRenderers,
  ...chartRenderers,
  ...reportRenderers,
  ...footerRenderers,
};

type Renderer = ComponentType<AnswerRendererProps> & { preload: () => void };

/** Without a prototype: a component may be called anything, also "constructor". */
export const a2aComponentRegistry: { readonly [componentName: string]: Renderer | undefined } = Object.assign(
  Object.create(null),
  ...Object.keys(loaders).map((name) => {
    // What the agent sends isn't checked here: a renderer that finds something else fails in its own place.
    const load = loaders[name] as () => Promise<ComponentType<AnswerRendererProps>>;
    return { [name]: lazyComponent(load) };
  }),
);

/** What nearly every answer needs is there before its first word. */
export function preloadRenderers(): void {
  for (const name of ['A2A.Markdown', 'A2A.ToolCall', 'A2A.Feedback', 'A2A.RecommendQuestions']) {
    a2aComponentRegistry[name]?.preload();
  }
}

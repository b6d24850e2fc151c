import { memo, Suspense, useLayoutEffect } from 'react';
import { holdRounds } from '~/chat/engine/item/holdRounds';
import type { UINode } from '~/chat/engine/protocol/UIState';
import type { AnswerEvents } from '~/chat/engine/item/useAnswerEvents';
import { AnswerErrorBoundary } from './AnswerErrorBoundary';
import { a2aComponentRegistry } from './answerRegistry';
import type { AnswerRendererProps } from './AnswerRenderer';

/** What all components of one answer get. The same object until something in it changes. */
export interface AnswerView {
  context: Omit<AnswerRendererProps, 'id' | '_id' | 'taskState' | 'itemTaskState' | '_nerEligible'>;
  taskState?: string;
  /** Handlers by component name. */
  events: Partial<AnswerEvents>;
}

interface AnswerNodeProps {
  node: UINode;
  view: AnswerView;
  /** Absent where the question doesn't arise. */
  nerEligible?: boolean;
}

/** In the place of a component whose code is on its way. */
function AwaitedNode() {
  useLayoutEffect(holdRounds, []);
  return <div />;
}

/** One component of an answer, drawn again only when its node or the view changes. */
export const AnswerNode = memo(function AnswerNode({ node, view, nerEligible }: AnswerNodeProps) {
  const Renderer = a2aComponentRegistry[node.componentName];
  if (!Renderer) return null;
  const { context, taskState, events } = view;
  return (
    <AnswerErrorBoundary node={node}>
      <Suspense fallback={<AwaitedNode />}>
        <Renderer
          {...context}
          {...node.properties}
          {...events[node.componentName as keyof AnswerEvents]}
          id={node.id}
          _id={node.id}
          taskState={taskState}
          itemTaskState={taskState}
          _nerEligible={nerEligible}
        />
      </Suspense>
    </AnswerErrorBoundary>
  );
});

import type { UINode, UIState } from '~/chat/engine/protocol/UIState';

/**
 * An agent's answer without the agents that it set to work itself: a team has one level. Nodes that hold none stay the
 * same objects.
 */
export function withoutNestedAgents(state: UIState): { tree: UIState; removed: number } {
  let removed = 0;
  const clean = <Node extends UIState>(node: Node): Node => {
    if (!node?.children?.length) return node;
    const children = node.children.flatMap((child): UINode[] => {
      if (child?.componentName !== 'A2A.AgentUITreeState') return [clean(child)];
      removed += 1;
      return [];
    });
    const isSame =
      children.length === node.children.length &&
      children.every((child, at) => child === node.children?.[at]);
    return isSame ? node : { ...node, children };
  };
  const tree = clean(state);
  return { tree, removed };
}

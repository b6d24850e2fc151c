import type { UINode, UIState } from '~/chat/engine/protocol/UIState';

/** The last call that stored a skill, whether or not it succeeded. */
export function findStoringCall({ children = [] }: UIState): UINode | undefined {
  const calls = children.filter(
    (node) =>
      node?.componentName === 'A2A.ToolCall' &&
      ['upload_skill', 'update_skill'].includes(String(node.properties?.name)),
  );
  return calls[calls.length - 1];
}

import { useLayoutEffect, useMemo, useState } from 'react';
import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import type { AnswerStateRef } from './AnswerRenderer';

function isSame(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  if (Array.isArray(one)) {
    // The length first: this is where a growing text differs.
    return (
      Array.isArray(other) && one.length === other.length && one.every((item, at) => isSame(item, other[at]))
    );
  }
  const [left, right] = [one as Record<string, unknown>, other as Record<string, unknown>];
  const names = Object.keys(left);
  return names.length === Object.keys(right).length && names.every((name) => isSame(left[name], right[name]));
}

/** Some agents send the whole tree anew each time: nodes that say the same as before stay the same objects. */
function withKnownNodes(next: UIState, known: UIState): UIState {
  if (!next.children?.length || !known.children?.length) return next;
  const knownById = new Map(known.children.map((node): [string, UINode] => [node?.id, node]));
  const children = next.children.map((node) => {
    const before = knownById.get(node?.id);
    return before && isSame(before, node) ? before : node;
  });
  return { ...next, children };
}

/** A node that can't be read costs its own place, not the answer. */
function withoutGaps(state: UIState): UIState {
  const { children = [] } = state;
  if (!Array.isArray(children)) return { ...state, children: [] };
  return children.some((node) => !node) ? { ...state, children: children.filter(Boolean) } : state;
}

class AnswerState implements AnswerStateRef {
  private readonly listeners = new Set<() => void>();

  current: UIState = {};

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  take(state: UIState): UIState {
    this.current = withKnownNodes(withoutGaps(state), this.current);
    return this.current;
  }

  tell(): void {
    for (const listener of this.listeners) listener();
  }
}

/** The tree to draw now, and the reference through which the components of the answer read it. */
export function useAnswerState(state: UIState): { tree: UIState; answer: AnswerStateRef } {
  const [answer] = useState(() => new AnswerState());
  // At once, not after drawing: a component that is new must not begin with the answer as it was.
  const tree = useMemo(() => answer.take(state), [answer, state]);
  useLayoutEffect(() => answer.tell(), [answer, tree]);
  return { tree, answer };
}

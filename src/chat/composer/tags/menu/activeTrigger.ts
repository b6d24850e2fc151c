import type { TagTrigger } from './TagTrigger';

/** A trigger before the caret, with what was typed behind it. */
export interface ActiveTrigger {
  definition: TagTrigger;
  node: Text;
  start: number;
  /** The caret. */
  end: number;
  query: string;
}

/** The one that stands closest to the caret; blanks end a query. */
export function findActiveTrigger(
  caret: Range | undefined,
  definitions: readonly TagTrigger[],
): ActiveTrigger | undefined {
  const node = caret?.startContainer;
  if (!caret?.collapsed || !(node instanceof Text)) return undefined;
  const end = caret.startOffset;
  const text = node.data.slice(0, end);
  let found: ActiveTrigger | undefined;
  for (const definition of definitions) {
    const start = text.lastIndexOf(definition.trigger);
    const query = text.slice(start + definition.trigger.length);
    if (start < 0 || /\s/.test(query) || (found && start <= found.start)) continue;
    found = { definition, node, start, end, query };
  }
  return found;
}

export const isSamePlace = (one: ActiveTrigger | undefined, other: ActiveTrigger | undefined): boolean =>
  one?.node === other?.node &&
  one?.start === other?.start &&
  one?.definition.trigger === other?.definition.trigger;

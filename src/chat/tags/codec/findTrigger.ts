/** A trigger character before the caret, with what was typed after it. */
export interface TriggerMatch {
  start: number;
  /** The caret. */
  end: number;
  query: string;
}

function findTrigger(trigger: string, text: string, caret: number): TriggerMatch | null {
  const before = text.slice(0, Math.max(caret, 0));
  const start = before.lastIndexOf(trigger);
  const query = before.slice(start + trigger.length);
  return start < 0 || /\s/.test(query) ? null : { start, end: before.length, query };
}

export const findHashTrigger = (text = '', caret = 0) => findTrigger('#', text, caret);
export const findSlashTrigger = (text = '', caret = 0) => findTrigger('/', text, caret);

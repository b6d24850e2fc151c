import { findHashTrigger, findSlashTrigger, type TriggerMatch } from '~/chat/tags/codec/findTrigger';

export type TriggerKind = 'skill' | 'stock' | 'expert';

/** A sign that opens a picker, with what was typed after it. */
export interface ComposerTrigger extends TriggerMatch {
  kind: TriggerKind;
}

const TRIGGER_KINDS: Partial<Record<string, TriggerKind>> = { '/': 'skill', '#': 'stock', '@': 'expert' };

/** The last sign before the caret decides, whatever stands before it. */
function lastSign(text: string, caret: number): number {
  let position = Math.min(caret, text.length) - 1;
  while (position >= 0 && !TRIGGER_KINDS[text[position]]) position -= 1;
  return position;
}

const isEmailAt = (text: string, position: number): boolean =>
  /[\w.%+-]$/.test(text.slice(0, position)) && /^[a-z\d-]+(\.[a-z\d-]+)+/i.test(text.slice(position + 1));

function findExpertTrigger(text: string, caret: number): TriggerMatch | null {
  const start = text.lastIndexOf('@', caret - 1);
  const query = text.slice(start + 1, caret);
  return /\s/.test(query) || isEmailAt(text, start) ? null : { start, end: caret, query };
}

const FINDERS = { skill: findSlashTrigger, stock: findHashTrigger, expert: findExpertTrigger };

/** The trigger at the caret; white space ends it. */
export function findTrigger(text: string, caret: number): ComposerTrigger | undefined {
  const kind = TRIGGER_KINDS[text[lastSign(text, caret)]];
  const match = kind && FINDERS[kind](text, caret);
  return match ? { ...match, kind } : undefined;
}

const WEB_ADDRESS = /\b(https?|ftp):\S*$/i;
const SECURITY_CODE = /^[a-z\d]+\.[a-z\d]*$/i;

/** The trigger of a picker that stands over the text: a name of several words may follow, but no sentence. */
function findInlineTrigger(text: string, caret: number): ComposerTrigger | undefined {
  const start = lastSign(text, caret);
  const kind = TRIGGER_KINDS[text[start]];
  if (!kind) return undefined;
  if (kind === 'expert' && isEmailAt(text, start)) return undefined;
  if (kind === 'skill' && WEB_ADDRESS.test(text.slice(0, start))) return undefined;
  const query = text.slice(start + 1, caret);
  const words = kind === 'stock' && SECURITY_CODE.test(query) ? query.replace('.', '') : query;
  return /^\s|[\p{P}\p{S}]/u.test(words) ? undefined : { kind, start, end: caret, query };
}

/** What the last look at the text found. */
interface TriggerMemory {
  text: string;
  trigger?: ComposerTrigger;
  /** Its signs are part of the text, not commands, until one is typed anew. */
  isBlocked: boolean;
}

/** Whoever fills the box, chooses or closes a picker leaves plain text behind. */
export const withoutTrigger = (text: string): TriggerMemory => ({ text, isBlocked: text !== '' });

/** Compares the text with the one before, since only a sign that was just typed is meant as a command. */
export function followText(memory: TriggerMemory, text: string, caret: number): TriggerMemory {
  const before = memory.text;
  const shorter = Math.min(before.length, text.length);
  let from = 0;
  while (from < shorter && before[from] === text[from]) from += 1;
  let kept = 0;
  while (kept < shorter - from && before[before.length - 1 - kept] === text[text.length - 1 - kept])
    kept += 1;

  const isWithin = (found: ComposerTrigger | undefined, length: number) =>
    !!found && from <= found.start && found.start < length - kept;
  const trigger = findInlineTrigger(text, caret);
  const wasBlocked = memory.isBlocked || isWithin(memory.trigger, before.length);
  const isBlocked = wasBlocked && !isWithin(trigger, text.length) && text !== '';
  return { text, trigger: isBlocked ? undefined : trigger, isBlocked };
}

import type { TriggerMatch } from '~/chat/tags/codec/findTrigger';
import { type TagRecord, type TagSegment, textSegment } from '~/chat/tags/codec/TagSegment';

/** A text with tags in it, of which one piece of plain text is being written. */
export interface SkillDraft {
  readonly segments: readonly TagSegment[];
  /** Place of that piece. */
  readonly active: number;
}

const isText = (segment: TagSegment | undefined) => segment?.type === 'text';

/** Texts never stand side by side, and one always stands at the end; an empty one only there, or alone. */
export function normalizeSegments(segments: readonly TagSegment[]): TagSegment[] {
  const result: TagSegment[] = [];
  for (const segment of segments) {
    const last = result[result.length - 1];
    if (segment.type === 'text' && last?.type === 'text')
      result[result.length - 1] = textSegment(last.content + segment.content);
    else if (segment.type === 'tag' || segment.content || !result.length) result.push(segment);
  }
  if (!isText(result[result.length - 1])) result.push(textSegment());
  return result;
}

/** Of two that are equally near, the one behind the place. */
export function nearestText(segments: readonly TagSegment[], place: number): number {
  for (let distance = 0; distance <= segments.length; distance += 1) {
    for (const index of [place + distance, place - distance]) if (isText(segments[index])) return index;
  }
  return 0;
}

/** Puts others in the place of some segments, and goes on writing near `next`. */
function replace({ segments }: SkillDraft, start: number, count: number, others: TagSegment[], next: number) {
  const changed = [...segments];
  changed.splice(start, count, ...others);
  const normal = normalizeSegments(changed);
  return { segments: normal, active: nearestText(normal, next) };
}

export function draftOf(segments: readonly TagSegment[]): SkillDraft {
  const normal = normalizeSegments(segments);
  return { segments: normal, active: normal.length - 1 };
}

export function activeText({ segments, active }: SkillDraft): string {
  const segment = segments[active];
  return segment?.type === 'text' ? segment.content : '';
}

export const writeText = (draft: SkillDraft, text: string): SkillDraft =>
  replace(draft, draft.active, 1, [textSegment(text)], draft.active);

export const removeTag = (draft: SkillDraft, place: number): SkillDraft =>
  replace(draft, place, 1, [], place);

export const writeAt = (draft: SkillDraft, place: number): SkillDraft => ({
  ...draft,
  active: nearestText(draft.segments, place),
});

/** Goes on behind a tag; what stands there may be another one. */
export const writeBehind = (draft: SkillDraft, place: number): SkillDraft => writeAt(draft, place + 1);

/** The tag takes the place of what was typed to find it. */
export function insertTag(draft: SkillDraft, { start, end }: TriggerMatch, tag: TagRecord): SkillDraft {
  const text = activeText(draft);
  const rest = text.slice(end);
  const pieces = [
    textSegment(text.slice(0, start)),
    { type: 'tag' as const, tag },
    textSegment(rest && `${rest} `),
  ];
  return replace(draft, draft.active, 1, pieces, draft.active + 2);
}

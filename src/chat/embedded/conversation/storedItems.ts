import { listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { hasAnswerContent } from '~/chat/engine/protocol/UIState';
import type { AssetsChatItem } from './AssetsChatItem';

const MOST_ITEMS = 50;

const skillsOf = (value: unknown): SelectedSkill[] =>
  listOf(value).flatMap((skill) => {
    const { skillId, nameCn, nameEn } = recordOf(skill);
    return textOf(skillId)
      ? { skillId: textOf(skillId), nameCn: textOf(nameCn), nameEn: textOf(nameEn) }
      : [];
  });

/** An answer that was under way when the page went comes back as stopped, or as failed when nothing had come yet. */
function readItem(value: unknown): AssetsChatItem | [] {
  const item = recordOf(value);
  const taskId = textOf(item.taskId);
  if (!taskId) return [];
  const isBrokenOff = item.streaming === true;
  const uiState = recordOf(item.uiState);
  const isLost = isBrokenOff && !item.answer && !hasAnswerContent(uiState);
  return {
    question: String(item.question ?? ''),
    ...(typeof item.words === 'string' && { words: item.words }),
    answer: String(item.answer ?? ''),
    streaming: false,
    error: item.error === true || isLost,
    taskId,
    contextId: textOf(item.contextId),
    questionIndex: numberOf(item.questionIndex) ?? 1,
    uiState,
    taskState: isBrokenOff ? 'canceled' : textOf(item.taskState),
    selectedSkillIds: listOf(item.selectedSkillIds).map(String),
    selectedSkills: skillsOf(item.selectedSkills),
  };
}

export const readItems = (value: unknown): AssetsChatItem[] =>
  listOf(value).flatMap(readItem).slice(-MOST_ITEMS);

/** The id of a conversation's record in the history. */
export const readRecordId = (id: unknown): number | string | undefined =>
  typeof id === 'number' ? id : textOf(id) || undefined;

/** Finished answers don't change: each becomes text only once. */
const texts = new WeakMap<AssetsChatItem, string>();

function textOfItem(item: AssetsChatItem): string {
  const known = texts.get(item);
  if (known) return known;
  const text = JSON.stringify(item);
  if (!item.streaming) texts.set(item, text);
  return text;
}

/**
 * Writes the newest answers as a JSON list, as many as the device has room for: `write` is called again with fewer as
 * long as it throws. False when not even one fits.
 */
export function writeItems(items: readonly AssetsChatItem[], write: (list: string) => void): boolean {
  const kept = items.slice(-MOST_ITEMS).map(textOfItem);
  for (;;) {
    try {
      write(`[${kept.join()}]`);
      return true;
    } catch {
      if (kept.length === 0) return false;
      kept.splice(0, Math.ceil(kept.length / 2));
    }
  }
}

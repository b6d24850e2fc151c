import { listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { AssetsChatItem, EmbeddedConversation } from './AssetsChatItem';
import { meetingChatIdentity } from './meetingChatIdentity';

const MOST_ITEMS = 50;
const TIME_ORDERED_ID = /^[\da-f]{8}-[\da-f]{4}-7[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i;

export const isConversationId = (id: unknown): id is string =>
  typeof id === 'string' && TIME_ORDERED_ID.test(id.trim());

const keysOf = (source: string) => {
  const owner = meetingChatIdentity();
  return {
    list: `orvex-assets-chat:${source}:${owner}`,
    record: `orvex-assets-chat-record:${source}:${owner}`,
  };
};

function readJson(key: string): unknown {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'null');
  } catch {
    return null;
  }
}

const skillsOf = (value: unknown): SelectedSkill[] =>
  listOf(value).flatMap((skill) => {
    const { skillId, nameCn, nameEn } = recordOf(skill);
    return textOf(skillId)
      ? { skillId: textOf(skillId), nameCn: textOf(nameCn), nameEn: textOf(nameEn) }
      : [];
  });

/** An answer that was under way when the page went comes back as stopped. */
function readItem(value: unknown): AssetsChatItem | [] {
  const item = recordOf(value);
  const taskId = textOf(item.taskId);
  if (!taskId) return [];
  const isBrokenOff = item.streaming === true;
  return {
    question: String(item.question ?? ''),
    ...(typeof item.words === 'string' && { words: item.words }),
    answer: String(item.answer ?? ''),
    streaming: false,
    error: item.error === true,
    taskId,
    contextId: textOf(item.contextId),
    questionIndex: numberOf(item.questionIndex) ?? 1,
    uiState: recordOf(item.uiState),
    taskState: isBrokenOff ? 'canceled' : textOf(item.taskState),
    selectedSkillIds: listOf(item.selectedSkillIds).map(String),
    selectedSkills: skillsOf(item.selectedSkills),
  };
}

/** What the present user has talked about with this expert; null when nothing is kept. */
export function loadConversation(source: string): EmbeddedConversation | null {
  const keys = keysOf(source);
  const qas = listOf(readJson(keys.list)).flatMap(readItem);
  const { contextId, id } = recordOf(readJson(keys.record));
  // Without a record the list itself tells which conversation it is.
  const known = [contextId, qas[qas.length - 1]?.contextId].find(isConversationId);
  if (!known) return null;
  const recordId = typeof id === 'string' || typeof id === 'number' ? id : undefined;
  return { contextId: known, qas: qas.filter((item) => item.contextId === known), recordId };
}

/** Finished answers don't change: each becomes text only once. */
const texts = new WeakMap<AssetsChatItem, string>();

function textOfItem(item: AssetsChatItem): string {
  const known = texts.get(item);
  if (known) return known;
  const text = JSON.stringify(item);
  if (!item.streaming) texts.set(item, text);
  return text;
}

/** Keeps the newest answers, as many as the device has room for. */
export function saveConversation(source: string, { contextId, recordId, qas }: EmbeddedConversation): void {
  const keys = keysOf(source);
  const items = qas.slice(-MOST_ITEMS).map(textOfItem);
  while (items.length > 0) {
    try {
      localStorage.setItem(keys.list, `[${items.join()}]`);
      localStorage.setItem(keys.record, JSON.stringify({ contextId, id: recordId ?? null }));
      return;
    } catch {
      items.splice(0, Math.ceil(items.length / 2));
    }
  }
}

export function forgetConversation(source: string): void {
  const keys = keysOf(source);
  try {
    localStorage.removeItem(keys.list);
    localStorage.removeItem(keys.record);
  } catch {
    // Forbidden storage keeps nothing either.
  }
}

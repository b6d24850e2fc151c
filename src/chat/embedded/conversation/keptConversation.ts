import { recordOf } from '~/app/base/records/read';
import { userKey } from '~/app/net/userKey';
import { meetingChatIdentity } from '../meeting/meetingChatIdentity';
import type { EmbeddedConversation } from './AssetsChatItem';
import { readItems, readRecordId, writeItems } from './storedItems';

const TIME_ORDERED_ID = /^[\da-f]{8}-[\da-f]{4}-7[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i;

export const isConversationId = (id: unknown): id is string =>
  typeof id === 'string' && TIME_ORDERED_ID.test(id.trim());

const keysOf = (source: string) => {
  const owner = meetingChatIdentity();
  return {
    list: userKey('orvex-assets-chat', source, owner),
    record: userKey('orvex-assets-chat-record', source, owner),
  };
};

function readJson(key: string): unknown {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'null');
  } catch {
    return null;
  }
}

/** What the present user has talked about with this expert; null when nothing is kept. */
export function loadKeptConversation(source: string): EmbeddedConversation | null {
  const keys = keysOf(source);
  const qas = readItems(readJson(keys.list));
  const { contextId, id } = recordOf(readJson(keys.record));
  // Without a record the list itself tells which conversation it is.
  const known = [contextId, qas[qas.length - 1]?.contextId].find(isConversationId);
  if (!known) return null;
  return {
    contextId: known,
    qas: qas.filter((item) => item.contextId === known),
    recordId: readRecordId(id),
  };
}

export function saveConversation(source: string, { contextId, recordId, qas }: EmbeddedConversation): void {
  const keys = keysOf(source);
  writeItems(qas, (list) => {
    localStorage.setItem(keys.list, list);
    localStorage.setItem(keys.record, JSON.stringify({ contextId, id: recordId ?? null }));
  });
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

import { recordOf, textOf } from '~/app/base/records/read';
import { userKey } from '~/app/net/userKey';
import type { EmbeddedConversation } from '../conversation/AssetsChatItem';
import { readItems, readRecordId, writeItems } from '../conversation/storedItems';

const VERSION = 1;
const CONTEXT_ID = /^[\da-f]{8}-[\da-f]{4}-[1-8][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i;

const keyOf = (identity: string, meetingKey: string): string =>
  meetingKey
    ? userKey('orvex:meeting-chat-session:v2', encodeURIComponent(identity), encodeURIComponent(meetingKey))
    : userKey('orvex:meeting-chat-session:v1');

function readSession(text: string, identity: string): EmbeddedConversation | null {
  const { version, identity: owner, session } = recordOf(JSON.parse(text));
  const { contextId, recordId, qas } = recordOf(session);
  if (version !== VERSION || owner !== identity || !CONTEXT_ID.test(textOf(contextId))) return null;
  return { contextId: textOf(contextId), recordId: readRecordId(recordId), qas: readItems(qas) };
}

/**
 * What a user has talked about with the meeting expert. `meetingKey` names the meeting, "" stands for the lists of
 * meetings. What can't be used any more is removed.
 */
export function loadMeetingChatSession(identity: string, meetingKey = ''): EmbeddedConversation | null {
  const owner = identity.trim();
  const key = keyOf(owner, meetingKey);
  try {
    const text = localStorage.getItem(key);
    if (text === null) return null;
    const session = owner ? readSession(text, owner) : null;
    if (!session) localStorage.removeItem(key);
    return session;
  } catch {
    try {
      localStorage.removeItem(key);
    } catch {
      // Forbidden storage keeps nothing either.
    }
    return null;
  }
}

/** What this page has written last: as long as it stands there, nobody else has. */
let written = '';

/** Page and sheet may have the same conversation open in two web views, and the longer one stays. */
function isLongerKept(key: string, identity: string, { contextId, qas }: EmbeddedConversation): boolean {
  try {
    const text = localStorage.getItem(key);
    if (!text || text === written) return false;
    const kept = readSession(text, identity);
    return kept?.contextId === contextId && kept.qas.length > qas.length;
  } catch {
    return false;
  }
}

/** False when it wasn't stored. */
export function saveMeetingChatSession(
  identity: string,
  conversation: EmbeddedConversation,
  meetingKey = '',
): boolean {
  const owner = identity.trim();
  const { contextId, recordId, qas } = conversation;
  if (!owner || !CONTEXT_ID.test(contextId.trim())) return false;
  const key = keyOf(owner, meetingKey);
  if (isLongerKept(key, owner, conversation)) return false;
  const known = readRecordId(recordId);
  const session = JSON.stringify({ contextId: contextId.trim(), ...(known && { recordId: known }) });
  return writeItems(qas, (list) => {
    const head = `"version":${VERSION},"identity":${JSON.stringify(owner)}`;
    written = `{${head},"session":${session.slice(0, -1)},"qas":${list}}}`;
    localStorage.setItem(key, written);
  });
}

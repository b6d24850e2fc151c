import { keepEqual } from '~/app/base/records/keepEqual';
import { type Fields, recordOf, recordsOf, textOf } from '~/app/base/records/read';
import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { forAccount } from '~/app/net/forAccount';
import { requestGet } from '~/app/net/requestLayer';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { getLinkStatus } from './linkApi';
import { getFromLink, isRelationshipId, postToLink, readPage, renameContact } from './linkService';
import { personalAssistantsPresenceKey, setPersonalAssistantsFlag } from './personalAssistantsPresence';

/** Conversations with a digital twin run under an agent and a business of their own. */
export const digitalTwinBusinessCode = 4438;
export const digitalTwinAgentId = '2ee3af77-1c8e-4eb9-bf3a-0c76514dfa3f';

const BINDING_RETRIES = 3;

function avatarAddress(entry: Fields): string {
  const { avatarUrl, avatar, headImage, headImg } = entry;
  const address = [avatarUrl, avatar, headImage, headImg].map(textOf).find(Boolean) ?? '';
  const isWhole = /^(https?:|data:|blob:|\/\/|\/aggregation\/upstream\/|$)/i.test(address);
  return isWhole ? address : `/aggregation/upstream/${address.replace(/^\/+/, '')}`;
}

function readAssistant(entry: Fields): PersonalAssistant {
  const displayName = textOf(entry.displayName);
  const remarkName = textOf(entry.remarkName);
  return {
    relationshipId: textOf(entry.relationshipId),
    digitalHumanId: textOf(entry.digitalHumanId),
    displayName,
    originalName: textOf(entry.originalName) || displayName,
    remarkName,
    // A name that the user gave the advisor is nobody else's business.
    consultationName: textOf(entry.originalName) || (remarkName ? '' : displayName),
    avatarUrl: avatarAddress(entry),
    userId: textOf(entry.userId),
    conversations: recordsOf(entry.conversations as Fields[])
      .filter(({ a2aRecordId }) => textOf(a2aRecordId))
      .map((one) => ({
        ...one,
        contextId: textOf(one.a2aRecordId),
        title: textOf(one.title),
        bindingId: textOf(one.bindingId),
      })),
  };
}

/** As it was listed last: what stayed the same is the same object, and isn't drawn again. */
let known: PersonalAssistant[] = [];

const assistants = forAccount(
  async () => {
    const presence = personalAssistantsPresenceKey();
    const status = await getLinkStatus();
    if (!status) throw new Error('Unknown link status');
    const rows = status === 'activated' ? (await getFromLink('/personal-assistants', readPage)).rows : [];
    const list = rows
      .map(readAssistant)
      .filter((one) => one.relationshipId && one.digitalHumanId && one.displayName);
    setPersonalAssistantsFlag(presence, list.length > 0);
    known = keepEqual(known, list);
    return known;
  },
  { minutes: 0.5 },
);

/** The advisors whose digital humans answer the user; none when the service can't be asked. */
export const listPersonalAssistants = ({ force = false } = {}): Promise<PersonalAssistant[]> =>
  (force ? assistants.reload() : assistants.get()).catch(() => []);

/** Asks in any case, and rejects when the service can't be asked, for whoever has a list already. */
export const reloadPersonalAssistants = (): Promise<PersonalAssistant[]> => assistants.reload();

type AssistantIds = Pick<PersonalAssistant, 'relationshipId' | 'digitalHumanId'>;

/** By its ids, or without them the one that a conversation belongs to. */
export async function findPersonalAssistant(
  ids: AssistantIds | null,
  contextId = '',
  { force = false } = {},
): Promise<PersonalAssistant | undefined> {
  const list = await listPersonalAssistants({ force });
  return list.find((one) =>
    ids
      ? one.relationshipId === ids.relationshipId && one.digitalHumanId === ids.digitalHumanId
      : one.conversations?.some((conversation) => conversation.contextId === contextId),
  );
}

interface NewBinding {
  assistant: PersonalAssistant;
  contextId: string;
  taskId: string;
  title: string;
  question: string;
  isCurrent: () => boolean;
}

/** Files a new conversation under its assistant. */
export async function bindPersonalAssistantConversation({
  assistant,
  contextId,
  taskId,
  title,
  question,
  isCurrent,
}: NewBinding): Promise<{ bindingId: string; title: string }> {
  const owner = getAccountScope();
  const assertCurrent = () => {
    if (!isAccountScopeReadable(owner) || !isCurrent()) throw new Error('Stale digital human conversation');
  };
  assertCurrent();
  const tag = { contextId, taskId, businessCode: digitalTwinBusinessCode, tag: 2, title };
  const source = String(assistant.digitalHumanId);
  await postToLink('/chat-history-tag/add', { ...tag, source }, { base: '/aggregation/api/nginx-api' });
  const binding = {
    relationshipId: Number(assistant.relationshipId),
    a2aRecordId: contextId,
    conversationTitle: title,
    lastQuestion: question,
  };
  for (let attempt = 0; ; attempt += 1) {
    assertCurrent();
    try {
      const bindingId = textOf(recordOf(await postToLink('/context-bindings', binding)).bindingId);
      if (!bindingId) throw new Error('Missing binding ID');
      assistants.forget();
      return { bindingId, title };
    } catch (error) {
      if (attempt >= BINDING_RETRIES || !isCurrent()) throw error;
    }
  }
}

/** The list shows the last question; nothing depends on it. */
export async function editPersonalAssistantBinding(
  bindingId: string,
  title: string,
  lastQuestion: string,
): Promise<void> {
  if (!bindingId) return;
  const path = `/context-bindings/${encodeURIComponent(bindingId)}/edit`;
  await postToLink(path, { conversationTitle: title, lastQuestion }).catch(() => undefined);
}

/** Gives an advisor's digital human a name that only the user sees; an empty one brings back its own. */
export async function renamePersonalAssistant(digitalHumanId: unknown, remark: string): Promise<void> {
  await renameContact('DIGITAL_HUMAN', textOf(digitalHumanId), remark);
  assistants.forget();
}

/** Takes an advisor's digital human off the user's list. */
export async function hidePersonalAssistant(relationshipId: unknown): Promise<void> {
  const id = textOf(relationshipId);
  if (!isRelationshipId(id)) throw new Error('Invalid relationship ID');
  if ((await postToLink(`/contacts/${id}/hide-assistant`, {})) !== true)
    throw new Error('Hide assistant failed');
  assistants.forget();
}

/** Whether the advisor still answers this user; an ended consultation fails with a code of its own, 11018. */
export async function checkConsultation(relationshipId: unknown): Promise<true> {
  const id = textOf(relationshipId);
  if (!isRelationshipId(id)) throw new Error('Invalid relationship ID');
  return getFromLink(
    `/contacts/${id}/consultation/check`,
    (data, reply) => {
      if (recordOf(reply).code !== 0 || data !== true) throw new Error('Consultation check failed');
      return data;
    },
    undefined,
    (parts) => requestGet({ ...parts, cache: 'no-store' }),
  );
}

/** Sent in the advisor's name, in the advisor's language. */
export const personalAssistantAutoReply = (name?: string): string =>
  `您好，感谢您的留言！我目前暂时无法为您解答，如需帮助，欢迎直接联系${name?.trim() || '您的专属顾问'}。感谢您的理解！`;

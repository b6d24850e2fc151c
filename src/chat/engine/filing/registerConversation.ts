import { nowText } from '~/app/base/text/nowText';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { renameChat } from '../services/chatDataApi';
import { a2aActions } from '../store/a2aSlice';
import type { A2AState } from '../store/A2AState';
import type { ConversationStore } from '../store/ConversationStore';
import { conversationChanges } from './conversationChanges';
import { fileConversation } from './fileConversation';

const FILING_LIMIT_MS = 30_000;

interface NewConversation {
  title: string;
  /** The kind under which the service lists it. */
  type: number;
}

interface Unlisted extends NewConversation {
  contextId: string;
  businessCode?: number | string;
  favoriteFlag: false;
}

/** Conversations that have a question and that the service doesn't list yet, with whose they are. */
const unlisted = new Map<Unlisted, { identity: string; isUnderWay: boolean }>();

/** An answer may have given the conversation its name before there was a record to bear it. */
async function applyEarlyName(
  { contextSummary }: A2AState,
  id: number | string | undefined,
  contextId: string,
): Promise<void> {
  if (!id || contextSummary.contextId !== contextId || !contextSummary.summary) return;
  try {
    await renameChat({ id, title: contextSummary.summary, contextId });
  } catch (error) {
    console.error('Conversation could not be named', error);
  }
}

async function register(store: ConversationStore, record: Unlisted): Promise<void> {
  const { contextId } = record;
  const state = unlisted.get(record);
  if (!state || state.isUnderWay) return;
  // When only the reply was lost the user has seen it in the list, and may have deleted it there.
  const isWanted = () => isPresentIdentity(state.identity) && !conversationChanges.has(contextId, 'deleted');
  state.isUnderWay = true;
  const filed = await fileConversation(record, { limitMs: FILING_LIMIT_MS, isWanted });
  state.isUnderWay = false;
  if (filed || !isWanted()) unlisted.delete(record);
  if (!filed || !isWanted()) return;
  const { a2a } = store.getState();
  if (a2a.contextId === contextId) {
    const createDate = nowText();
    const created = { id: filed.id, createDate, updateTimeMills: Date.now(), init: true };
    store.dispatch(a2aActions.setContextInfo({ ...record, ...created }));
  }
  await applyEarlyName(a2a, filed.id, contextId);
}

/** Gives the present conversation its record on the service, which lists it from then on. Nobody waits for this. */
export async function registerConversation(
  store: ConversationStore,
  conversation: NewConversation,
): Promise<void> {
  const { contextId, qaContextInfo } = store.getState().a2a;
  const { businessCode } = qaContextInfo;
  const record = { ...conversation, contextId, businessCode, favoriteFlag: false as const };
  unlisted.set(record, { identity: getAccountScope().identity, isUnderWay: false });
  await register(store, record);
}

/** Tries again with what couldn't be registered, whichever conversation is on the screen by now. */
export async function registerMissed(store: ConversationStore): Promise<void> {
  await Promise.all([...unlisted.keys()].map((record) => register(store, record)));
}

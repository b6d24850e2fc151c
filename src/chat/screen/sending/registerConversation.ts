import { dateLib } from '~/app/base/text/dateLib';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { fileConversation } from '~/chat/engine/filing/fileConversation';
import { renameChat } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';

const FILING_LIMIT_MS = 30_000;

interface NewConversation {
  title: string;
  /** The kind under which the service lists it. */
  type: number;
}

/** The conversation that the service failed to register last. */
let missed: (NewConversation & { contextId: string }) | undefined;

/** An answer may have given the conversation its name before there was a record to bear it. */
async function applyEarlyName(id: number | string | undefined, contextId: string): Promise<void> {
  const { contextSummary } = appStore.getState().a2a;
  if (!id || contextSummary.contextId !== contextId || !contextSummary.summary) return;
  await renameChat({ id, title: contextSummary.summary, contextId });
}

/** Gives the present conversation its record on the service, which lists it from then on. Nobody waits for this. */
export async function registerConversation({ title, type }: NewConversation): Promise<void> {
  const { contextId, qaContextInfo } = appStore.getState().a2a;
  const record = { contextId, title, businessCode: qaContextInfo.businessCode, favoriteFlag: false };
  const scope = getAccountScope();
  // By the time of the answer the page may hold another conversation, and even belong to another user.
  const isCurrent = () => appStore.getState().a2a.contextId === contextId && isAccountScopeCurrent(scope);
  missed = undefined;
  const filed = await fileConversation(
    { ...record, type },
    { limitMs: FILING_LIMIT_MS, isWanted: isCurrent },
  );
  if (!isCurrent()) return;
  if (!filed) {
    missed = { contextId, title, type };
    return;
  }
  const { id } = filed;
  const createDate = dateLib().format('YYYY-MM-DD HH:mm:ss');
  const created = { id, createDate, updateTimeMills: Date.now(), init: true };
  appStore.dispatch(a2aActions.setContextInfo({ ...record, ...created }));
  await applyEarlyName(id, contextId).catch((error: unknown) =>
    console.error('Conversation could not be named', error),
  );
}

/** With the next question of a conversation that isn't listed yet. */
export async function registerMissed(): Promise<void> {
  if (missed?.contextId === appStore.getState().a2a.contextId) await registerConversation(missed);
}

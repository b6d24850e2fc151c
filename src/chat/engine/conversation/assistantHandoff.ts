import { recordOf } from '~/app/base/records/read';
import { readStoredJson } from '~/app/base/records/storedJson';
import { handOffToOpenAssistant } from '~/app/host/navigation/assistantNavigation';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import type { A2AState } from '../store/A2AState';
import { a2aActions } from '../store/a2aSlice';
import { isComposerModeLockActive } from './composerModeLock';
import type { ConversationStore } from '../store/ConversationStore';
import { appStore } from '../store/store';

/** The page of a creative that is being remade. */
export interface RemakeAttachment {
  previewUrl: string;
  name?: string;
}

/** What another page needs to go on with this conversation. */
interface ConversationSnapshot extends Pick<
  A2AState,
  | 'qaList'
  | 'contextId'
  | 'contextInfo'
  | 'qaContextInfo'
  | 'taskIds'
  | 'selectedSkills'
  | 'editingSkill'
  | 'pendingPrompt'
  | 'orvexConfigs'
  | 'sessionMode'
  | 'activeSubAgent'
  | 'chatLoading'
> {
  a2aClientUrl: string;
  remakeBoardAttachment?: RemakeAttachment;
}

interface AssistantHandoff {
  path: string;
  createdAt: number;
  /** Whose conversation it is; older pages don't say. */
  owner?: string;
  state: Partial<ConversationSnapshot>;
}

declare global {
  interface Window {
    __orvexAssistantHandoff?: unknown;
  }
}

const HANDOFF_KEY = 'orvex:tools-market-assistant-handoff';
const VALID_FOR_MS = 120_000;

const isLocked = ({ orvexConfigs, contextId }: Partial<ConversationSnapshot>) =>
  isComposerModeLockActive(orvexConfigs?.composerModeLock, contextId);

function takeSnapshot(attachment: RemakeAttachment | undefined): ConversationSnapshot {
  const { a2a } = appStore.getState();
  const { qaList, contextId, contextInfo, qaContextInfo, taskIds, selectedSkills, editingSkill } = a2a;
  const { pendingPrompt, orvexConfigs, sessionMode, activeSubAgent, chatLoading } = a2a;
  return {
    qaList,
    contextId,
    contextInfo,
    qaContextInfo,
    taskIds,
    selectedSkills,
    editingSkill,
    pendingPrompt,
    orvexConfigs,
    sessionMode,
    activeSubAgent,
    chatLoading,
    a2aClientUrl: qaContextInfo.config?.url ?? '',
    ...(isLocked(a2a) &&
      attachment?.previewUrl && {
        remakeBoardAttachment: { previewUrl: attachment.previewUrl, name: attachment.name ?? '' },
      }),
  };
}

/** Opens the assistant with the present conversation: in the host's own tab (true), else in this page (false). */
export function openChatWithHandoff<Options>({
  path,
  navigate,
  navigateOptions,
  remakeBoardAttachment,
}: {
  path: string;
  navigate: (path: string, options?: Options) => void;
  navigateOptions?: Options;
  remakeBoardAttachment?: RemakeAttachment;
}): boolean {
  const url = `${window.location.href.split('#')[0]}#${path}`;
  const owner = getAccountScope().identity;
  const handoff = { path, createdAt: Date.now(), owner, state: takeSnapshot(remakeBoardAttachment) };
  if (handOffToOpenAssistant(url, handoff)) return true;
  if (navigateOptions) navigate(path, navigateOptions);
  else navigate(path);
  return false;
}

/** The waiting record, unless it is too old or somebody else's. */
function readHandoff(): AssistantHandoff | null {
  const waiting = window.__orvexAssistantHandoff ?? readStoredJson(HANDOFF_KEY, null);
  const record = recordOf(waiting) as Partial<AssistantHandoff>;
  const age = Date.now() - Number(record.createdAt);
  const isFresh = age >= 0 && age <= VALID_FOR_MS;
  const isOwn = !record.owner || isPresentIdentity(record.owner);
  const isValid = /^\/zoltGPT([/?]|$)/.test(record.path ?? '') && !!record.state;
  return isValid && isFresh && isOwn ? (record as AssistantHandoff) : null;
}

/** For which route a record waits, which stays there; "" without one. */
export const readAssistantHandoffPath = (): string => readHandoff()?.path ?? '';

/** Whoever takes the record removes it. */
function takeHandoff(): AssistantHandoff | null {
  const handoff = readHandoff();
  delete window.__orvexAssistantHandoff;
  try {
    localStorage.removeItem(HANDOFF_KEY);
  } catch {
    // Nothing can lie there.
  }
  return handoff;
}

const listOf = <Item>(value: Item[] | undefined): Item[] => (Array.isArray(value) ? value : []);

/** Goes on with a conversation that another page has left here; gives the route to open, or null. */
export async function restoreAssistantHandoff(
  dispatch: ConversationStore['dispatch'],
  onRemakeAttachment?: (attachment: RemakeAttachment) => void,
): Promise<string | null> {
  const handoff = takeHandoff();
  if (!handoff) return null;
  const { path, state } = handoff;
  // Loaded only now: most visits of the chat page find no record.
  const { createAgentClient } = await import(
    /* webpackChunkName: "chat-runtime" */ '../client/createAgentClient'
  );
  const { a2aClientUrl, remakeBoardAttachment } = state;
  dispatch(a2aActions.clearChatDoc());
  dispatch(a2aActions.updateStorage(listOf(state.qaList)));
  // The lock in the configuration counts for this conversation only, and decides over the modes after it.
  dispatch(a2aActions.setContextId(state.contextId ?? ''));
  dispatch(a2aActions.setContextInfo(state.contextInfo ?? {}));
  dispatch(a2aActions.setQaContextInfo(state.qaContextInfo ?? {}));
  dispatch(a2aActions.setTaskIds(listOf(state.taskIds)));
  if (a2aClientUrl) {
    const { personalAssistant, businessCode } = state.qaContextInfo ?? {};
    // Advisors' digital humans are told apart by it alone.
    const client = createAgentClient({ url: a2aClientUrl, ...(personalAssistant && { businessCode }) });
    dispatch(a2aActions.setA2AClient(client));
  }
  dispatch(a2aActions.setOrvexConfigs(state.orvexConfigs ?? {}));
  dispatch(a2aActions.setSelectedSkills(listOf(state.selectedSkills)));
  dispatch(a2aActions.setEditingSkill(state.editingSkill));
  dispatch(a2aActions.setPendingPrompt(state.pendingPrompt ?? ''));
  dispatch(a2aActions.setSessionMode(state.sessionMode));
  dispatch(a2aActions.setActiveSubAgent(state.activeSubAgent));
  dispatch(a2aActions.setChatLoading(!!state.chatLoading));
  if (isLocked(state) && remakeBoardAttachment?.previewUrl) onRemakeAttachment?.(remakeBoardAttachment);
  return path;
}

import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';
import { type A2AState, EMPTY_CHAT_DOC } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

/** What the input bar writes into the store. */
export type ChatBelongings = Pick<
  A2AState,
  | 'chatDoc'
  | 'selectedSkills'
  | 'selectedSecurities'
  | 'activeSubAgent'
  | 'qaContextInfo'
  | 'sessionMode'
  | 'editingSkill'
  | 'pendingPrompt'
  | 'qaList'
> & { chatMode: string };

const nothing: ChatBelongings = {
  chatDoc: EMPTY_CHAT_DOC,
  selectedSkills: [],
  selectedSecurities: [],
  activeSubAgent: null,
  qaContextInfo: pelmoQAconfig,
  sessionMode: null,
  editingSkill: null,
  pendingPrompt: '',
  qaList: [],
  chatMode: FLOW_TYPE_MAP.DEFAULT,
};

export function readBelongings(): ChatBelongings {
  const { a2a } = appStore.getState();
  return {
    chatDoc: a2a.chatDoc,
    selectedSkills: a2a.selectedSkills,
    selectedSecurities: a2a.selectedSecurities,
    activeSubAgent: a2a.activeSubAgent,
    qaContextInfo: a2a.qaContextInfo,
    sessionMode: a2a.sessionMode,
    editingSkill: a2a.editingSkill,
    pendingPrompt: a2a.pendingPrompt,
    qaList: a2a.qaList,
    chatMode: a2a.orvexConfigs.chatMode,
  };
}

function put(belongings: ChatBelongings): void {
  const { dispatch } = appStore;
  // The mode comes first: it takes the others along when it changes.
  dispatch(a2aActions.setOrvexConfigs({ chatMode: belongings.chatMode }));
  dispatch(a2aActions.clearChatDoc());
  dispatch(a2aActions.setChatDoc(belongings.chatDoc));
  dispatch(a2aActions.setSelectedSkills(belongings.selectedSkills));
  dispatch(a2aActions.setSelectedSecurities(belongings.selectedSecurities));
  dispatch(a2aActions.setActiveSubAgent(belongings.activeSubAgent));
  dispatch(a2aActions.setQaContextInfo(belongings.qaContextInfo));
  dispatch(a2aActions.setSessionMode(belongings.sessionMode));
  dispatch(a2aActions.setEditingSkill(belongings.editingSkill));
  dispatch(a2aActions.setPendingPrompt(belongings.pendingPrompt));
  dispatch(a2aActions.updateStorage(belongings.qaList));
}

/**
 * The input bar works on the chat's store. A team project has it for a while, and gives back what the chat had; not to
 * another user.
 */
export function borrowChatStore(values: Partial<ChatBelongings> = {}): () => void {
  const earlier = readBelongings();
  const account = getAccountScope();
  put({ ...nothing, ...values });
  return () => put(isAccountScopeCurrent(account) ? earlier : nothing);
}

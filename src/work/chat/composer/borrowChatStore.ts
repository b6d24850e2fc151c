import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';
import { type A2AState, EMPTY_CHAT_DOC } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

/** What the input bar writes into the store. */
type Belongings = Pick<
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

const nothing: Belongings = {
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

function put(belongings: Belongings): void {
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
export function borrowChatStore(values: Partial<Belongings> = {}): () => void {
  const { a2a } = appStore.getState();
  const earlier = { ...a2a, chatMode: a2a.orvexConfigs.chatMode };
  const account = getAccountScope();
  put({ ...nothing, ...values });
  return () => put(isAccountScopeCurrent(account) ? earlier : nothing);
}

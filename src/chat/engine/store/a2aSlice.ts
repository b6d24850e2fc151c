/*
 * Computes each next state of the conversation on the screen. The reducers take the state and a
 * payload and return a new object, or the same one when nothing is to change; they never write
 * into the old state. `plainSlice` turns their map into `a2aActions`, and `createA2ASlice`
 * supplies the initial state. Two rules span several reducers: `referenceTaskIds` is derived from
 * the question list and must be set together with it, and a composer lock that is active for the
 * current `contextId` overrides chat mode, session mode and sub-agent.
 */
import {
  FLOW_TYPE_MAP,
  ORVEX_CHAT_AGENT_ID,
  ORVEX_DEFAULT_CONFIG,
} from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import { toBooleanFlag } from '~/app/base/records/toBooleanFlag';
import {
  EMPTY_CHAT_DOC,
  EMPTY_ORVEX_AUTH,
  type A2AState,
  type EditingSkill,
  type OrvexConfigs,
  type SelectedSecurity,
  type SessionMode,
} from './A2AState';
import { orvexChat, pelmoQAconfig } from '../protocol/builtInAgent';
import type { ChatDoc } from '../conversation/ChatAttachment';
import { isComposerModeLockActive } from '../conversation/composerModeLock';
import { fieldReducers, plainSlice } from './plainSlice';
import type { QAItem, SelectedSkill } from '../conversation/QAItem';
import { inheritedFileIds, referenceTaskIdsOf, toggledShareIds } from './qaList';

const { replace, merge } = fieldReducers<A2AState>();

/**
 * Serves both the initial state and `resetConversation`. One object can do so because the reducers
 * copy the configs before changing them.
 */
const NEW_ORVEX_CONFIGS: OrvexConfigs = { ...ORVEX_DEFAULT_CONFIG, composerModeLock: null };
const NO_CITATION: A2AState['popSuggestData'] = { isShowPop: false, value: null };

/**
 * A lock counts only for the conversation it was made for, so the current `contextId` is part of
 * the question.
 */
const isLocked = (state: A2AState) =>
  isComposerModeLockActive(state.orvexConfigs.composerModeLock, state.contextId);

/**
 * Any reducer that replaces the list or an item's task id should go through here, or the
 * references would still name the old tasks. Appending is the exception, as it must leave out the
 * new question.
 */
const withQAList = (state: A2AState, qaList: QAItem[]): A2AState => ({
  ...state,
  qaList,
  referenceTaskIds: referenceTaskIdsOf(qaList),
});

/**
 * The order of the spreads decides who wins: the payload overrides the defaults, `index` and
 * `itemContextId` included, but not `taskId`, which comes after it.
 */
function appendQAItem(state: A2AState, payload: Partial<QAItem>): A2AState {
  const item: QAItem = {
    index: newId(),
    questionIndex: state.qaList.length + 1,
    question: '',
    taskState: '',
    uiState: {},
    loading: false,
    init: false,
    createTime: Date.now(),
    dev: {},
    itemContextId: state.contextId,
    ...payload,
    // A task is asked once; a caller that needs a known id writes it with `updateQAByIndex`.
    taskId: newId(),
  };
  // Must look at the list before the item joins it. Without a file of its own, the question takes
  // over earlier files even if the payload has `fileIds`; those remain only when there is nothing
  // to inherit.
  if (!item.file?.fileId) item.fileIds = inheritedFileIds(state.qaList) ?? item.fileIds;
  return {
    ...state,
    qaList: [...state.qaList, item],
    // The new question refers to those before it, not to itself.
    referenceTaskIds: referenceTaskIdsOf(state.qaList),
  };
}

function clearQAList(state: A2AState): A2AState {
  // Storage access can throw, for example when the browser blocks it. The list in the state is
  // emptied all the same.
  try {
    sessionStorage.removeItem('A2A_QALIST');
  } catch (error) {
    console.error('清除 QA 列表缓存失败:', error);
  }
  return { ...withQAList(state, []), shareEntryMeta: { source: '', contextId: '' } };
}

function setContextId(state: A2AState, value: string): A2AState {
  const contextId = String(value);
  // Returning the same object keeps the lock and spares subscribers a change. The comparison needs
  // the string form: a 7 passed at run time would otherwise differ from the stored "7".
  if (contextId === state.contextId) return state;
  return { ...state, contextId, orvexConfigs: { ...state.orvexConfigs, composerModeLock: null } };
}

interface NextConversation {
  contextId: string;
  a2aClient: A2AState['a2aClient'];
  /** The agent and its expert stay the partner. */
  keepsAgent?: boolean;
  /** The conversation is another user's: nothing that the former one chose or owned stays. */
  isOtherUsers?: boolean;
}

/** In one step: a running answer would otherwise start again under the next conversation's id. */
function resetConversation(
  state: A2AState,
  { contextId, a2aClient, keepsAgent, isOtherUsers }: NextConversation,
) {
  // Later spreads win, so for another user the fresh configs replace those that `setContextId` has
  // just produced. Spreading `false` adds nothing. Fields not named here, such as `agentId` and
  // `skillData`, carry over to the next conversation.
  return {
    ...setContextId(clearQAList(state), contextId),
    ...(isOtherUsers && {
      orvexConfigs: NEW_ORVEX_CONFIGS,
      pointsBalance: null,
      selectedSecurities: [],
      shareQAIdList: [],
    }),
    a2aClient,
    popSuggestData: NO_CITATION,
    artifactsObj: { noteId: '' },
    showRechargeDialog: false,
    ...(!keepsAgent && { activeSubAgent: null, qaContextInfo: pelmoQAconfig }),
    contextInfo: {},
    taskIds: [],
    chatDoc: EMPTY_CHAT_DOC,
    selectedSkills: [],
    editingSkill: null,
    pendingPrompt: '',
    chatLoading: false,
    sessionMode: null,
  };
}

/** While the composer is locked, nothing leaves the agent mode and nothing replaces the lock. */
function setOrvexConfigs(state: A2AState, payload: Partial<OrvexConfigs>): A2AState {
  // An active lock beats whatever the payload brings, null included. Otherwise the payload's lock
  // is the candidate.
  const lock = isLocked(state) ? state.orvexConfigs.composerModeLock : (payload.composerModeLock ?? null);
  const orvexConfigs = { ...state.orvexConfigs, ...payload };
  // True for a lock that was already active and for one that arrives with this payload. A new lock
  // made for another conversation is merely stored and forces no mode. While locked, a payload of
  // `{ chatMode: '0' }` still ends in agent mode.
  if (isComposerModeLockActive(lock, state.contextId)) {
    return {
      ...state,
      orvexConfigs: { ...orvexConfigs, composerModeLock: lock, chatMode: FLOW_TYPE_MAP.AGENT },
      sessionMode: 'AGENT',
      activeSubAgent: null,
    };
  }
  // Agent mode and creating a skill are one mode. Another one ends the sub-agent and the edited skill.
  const leavesAgentMode = !!payload.chatMode && payload.chatMode !== FLOW_TYPE_MAP.AGENT;
  // A payload without `chatMode` never counts as leaving, so changing the model, say, keeps the
  // sub-agent, the edited skill and the waiting prompt.
  return {
    ...state,
    orvexConfigs,
    ...(leavesAgentMode && { activeSubAgent: null, editingSkill: null, pendingPrompt: '' }),
  };
}

/**
 * Null and undefined become an empty text instead of the words "null" and "undefined".
 */
const trimmedText = (value: unknown) => String(value ?? '').trim();

const a2a = plainSlice<A2AState>()('a2a', {
  appendQAItem,
  // The references are worked out anew because the payload may bring another `taskId`. From then
  // on they include the last question too, ready for the next one. An unknown `index` leaves all
  // items as they are.
  updateQAByIndex: (state, payload: Partial<QAItem> & { index: string }) =>
    withQAList(
      state,
      state.qaList.map((item) => (item.index === payload.index ? { ...item, ...payload } : item)),
    ),
  // Anything but an array is logged and ignored, since `map` and spreads elsewhere rely on a real
  // list.
  updateStorage(state, qaList: QAItem[]) {
    if (Array.isArray(qaList)) return withQAList(state, qaList);
    console.error('updateStorage接收到非数组数据:', qaList);
    return state;
  },
  clearQAList,
  setContextId,
  resetConversation,
  setOrvexConfigs,
  // A locked composer answers every request, even one for null, with "AGENT".
  setSessionMode: (state, mode?: SessionMode | null) => ({
    ...state,
    sessionMode: isLocked(state) ? 'AGENT' : (mode ?? null),
  }),
  resetSessionMode: (state) => ({ ...state, sessionMode: isLocked(state) ? 'AGENT' : null }),
  // "  meeting " is stored as "meeting". Blank text, a value that isn't a string and an active
  // lock all end in null.
  setActiveSubAgent: (state, name?: unknown) => ({
    ...state,
    activeSubAgent: (!isLocked(state) && typeof name === 'string' && name.trim()) || null,
  }),
  // An edited skill can't outlast the selection: with an empty or missing list it is dropped as
  // well.
  setSelectedSkills: (state, skills?: SelectedSkill[] | null) => ({
    ...state,
    selectedSkills: skills ?? [],
    editingSkill: skills?.length ? state.editingSkill : null,
  }),
  setSelectedSecurities: (state, securities?: SelectedSecurity[] | null) => ({
    ...state,
    selectedSecurities: Array.isArray(securities) ? securities : [],
  }),
  setEditingSkill: (state, skill?: EditingSkill | null) => ({ ...state, editingSkill: skill ?? null }),
  clearEditingSkill: (state) => ({ ...state, editingSkill: null }),
  setPendingPrompt: replace('pendingPrompt'),
  setSkillData: merge('skillData'),
  setChatDoc: (state, chatDoc: Partial<ChatDoc>) => ({
    ...state,
    // The upload manager always publishes the whole state, everyone else a change to it.
    chatDoc: chatDoc.orvexFileSource ? ({ ...chatDoc } as ChatDoc) : { ...state.chatDoc, ...chatDoc },
  }),
  // Unlike `clearChatDoc`, this leaves a state without `init` and `files`.
  resetChatDoc: (state) => ({ ...state, chatDoc: { type: '', file: null, loading: false, error: false } }),
  clearChatDoc: (state) => ({ ...state, chatDoc: EMPTY_CHAT_DOC }),
  upDataShareIdList: (state, ids: string | string[]) => ({
    ...state,
    shareQAIdList: toggledShareIds(state.shareQAIdList, ids),
  }),
  clearShareIdList: (state) => ({ ...state, shareQAIdList: [] }),
  setShowShareFlag: replace('isShareFlag'),
  setShareEntryMeta: (state, meta?: { source?: unknown; contextId?: unknown } | null) => ({
    ...state,
    shareEntryMeta: { source: trimmedText(meta?.source), contextId: trimmedText(meta?.contextId) },
  }),
  clearShareEntryMeta: (state) => ({ ...state, shareEntryMeta: { source: '', contextId: '' } }),
  // Ends the loading even when no agent was found, so null still stops the wait that starts with
  // `agentLoading: true`.
  setAgentInfo: (state, agentInfo?: A2AState['agentInfo'] | null) => ({
    ...state,
    agentInfo: agentInfo ?? {},
    agentLoading: false,
  }),
  setAgentId: (state, value: unknown) => ({ ...state, agentId: String(value) }),
  setTaskId: (state, value: unknown) => ({ ...state, taskId: String(value) }),
  setTaskState: (state, value: unknown) => ({ ...state, taskState: String(value) }),
  setskillMapIntranet: (state, value?: unknown) => ({
    ...state,
    skillMap: { ...state.skillMap, intranet: toBooleanFlag(value) },
  }),
  setIsAdvisorMode: (state, value?: unknown) => ({ ...state, isAdvisorMode: !!value }),
  // A new table also resets the artifact: the object is replaced as a whole, so `isShow` goes
  // along with the note's id.
  setPelmoTableData: (state, pelmoTableData: A2AState['pelmoTableData']) => ({
    ...state,
    pelmoTableData,
    artifactsObj: { noteId: '' },
  }),
  setOrvexAuth: merge('orvexAuth'),
  setAudioData: merge('audioData'),
  setShowPopData: merge('popSuggestData'),
  setArtifactsObj: merge('artifactsObj'),
  setShortCut: merge('shortCut'),
  setLoading: replace('loading'),
  setTaskIds: replace('taskIds'),
  setAlertUrl: replace('alertUrl'),
  setContextInfo: replace('contextInfo'),
  setAgentLoading: replace('agentLoading'),
  setA2AClient: replace('a2aClient'),
  setChatLoading: replace('chatLoading'),
  setShowRechargeDialog: replace('showRechargeDialog'),
  setPointsBalance: replace('pointsBalance'),
  setCurrentIndex: replace('currentIndex'),
  setRemeFileInfo: replace('remeFileInfo'),
  setSuggestQuestionList: replace('suggestQuestionList'),
  setImgUrlBase64: replace('imgUrlBase64'),
  setIsRecord: replace('isRecord'),
  setQaContextInfo: replace('qaContextInfo'),
  setViewHight: replace('viewHight'),
  setAgentConfigInfo: replace('agentConfigInfo'),
  setContextSummary: replace('contextSummary'),
});

/**
 * The actions exist independently of any reducer, so callers can import them without creating a
 * slice.
 */
export const a2aActions = a2a.actions;

interface A2ASliceOptions {
  isSpeechRecognitionAvailable?: () => boolean;
}

/**
 * Each call draws a new `contextId`. Speech recognition is asked about once, at creation; later
 * changes must come through `setIsRecord`. Without the option, `isRecord` starts as false.
 */
export const createA2ASlice = ({ isSpeechRecognitionAvailable = () => false }: A2ASliceOptions = {}) =>
  a2a.reducerFrom({
    qaList: [],
    referenceTaskIds: [],
    contextId: newId(),
    contextInfo: {},
    qaContextInfo: pelmoQAconfig,
    a2aClient: null,
    agentId: ORVEX_CHAT_AGENT_ID,
    agentInfo: orvexChat,
    agentLoading: true,
    agentConfigInfo: {},
    chatLoading: false,
    currentIndex: null,
    taskIds: [],
    taskId: null,
    taskState: '',
    viewHight: null,
    alertUrl: '',
    skillMap: { deepReasoning: true, deepResearch: true, factChecker: true, intranet: false },
    suggestQuestionList: [],
    popSuggestData: NO_CITATION,
    shareQAIdList: [],
    isShareFlag: false,
    audioData: { playingUuid: '' },
    chatDoc: EMPTY_CHAT_DOC,
    remeFileInfo: null,
    orvexAuth: EMPTY_ORVEX_AUTH,
    orvexConfigs: NEW_ORVEX_CONFIGS,
    imgUrlBase64: { base64: '', base64Cors: '' },
    isRecord: isSpeechRecognitionAvailable(),
    isInternalUser: false,
    artifactsObj: { noteId: '' },
    pelmoTableData: { columns: [], dataSource: [] },
    selectedSkills: [],
    selectedSecurities: [],
    activeSubAgent: null,
    editingSkill: null,
    sessionMode: null,
    isAdvisorMode: false,
    pendingPrompt: '',
    skillData: { createdSkills: [], officialSkills: [], communitySkills: [] },
    contextSummary: { contextId: '', summary: '' },
    shareEntryMeta: { source: '', contextId: '' },
    showRechargeDialog: false,
    pointsBalance: null,
  });

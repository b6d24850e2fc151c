import type { ModelTiers } from '~/app/base/conversation/modelTiers';
import type { A2AClient } from '../client/A2AClient';
import type { AgentCard, AgentDescriptor, PersonalAssistant } from '../protocol/AgentDescriptor';
import type { AttachmentRecord, ChatDoc } from '../conversation/ChatAttachment';
import type { ComposerModeLock } from '../conversation/composerModeLock';
import type { QAItem, SelectedSkill } from '../conversation/QAItem';

/** The conversation's record on the service. */
export interface ConversationInfo {
  id?: number | string;
  contextId?: string;
  title?: string;
  businessCode?: number | string;
  favoriteFlag?: boolean;
  personalAssistant?: PersonalAssistant | null;
  [name: string]: unknown;
}

/** One question of the conversation as the service lists it; `index` counts from 1. */
export interface ContextTaskRef {
  taskId: string;
  createDate?: string;
  contextId?: string;
  index?: number;
}

export interface SelectedSecurity {
  code: string;
  name: string;
  /** The kind as the reader sees it, such as its market. */
  securityType?: string;
  /** Stock, fund, index, bond, derivative or other. */
  securityCategory?: string;
}

/** A skill that is being created or edited. */
export interface EditingSkill extends SelectedSkill {
  [name: string]: unknown;
}

export interface OrvexConfigs {
  showKeshQuestion: boolean;
  flowType: string;
  newFlow: string;
  callGLMType: string;
  ragVersion: string;
  intentionModel: string;
  switchMode: string;
  /** A `FLOW_TYPE_MAP` value. */
  chatMode: string;
  modelTiers?: ModelTiers;
  composerModeLock: ComposerModeLock | null;
}

export interface OrvexAuth {
  loading?: boolean;
  apiKey: string;
  authState: string;
  applyState: string;
  orvexAvatar: string;
  userAvatar: string;
}

/** A source that an answer cites, as the reference sheet shows it. */
export interface CitedSource {
  /** Number of the citation. */
  index: number | string;
  start?: number | string;
  end?: number | string;
  type?: string;
  viewData?: unknown;
  url?: unknown;
}

export type SessionMode = 'DEFAULT' | 'AGENT' | 'REASON' | 'FACTCHECK' | 'CREATE_SKILL' | 'SKILL_QA';

/** The conversation on the screen. */
export interface A2AState {
  qaList: QAItem[];
  /** Tasks of the last ten questions; they travel with the next one. */
  referenceTaskIds: string[];
  contextId: string;
  contextInfo: ConversationInfo;
  qaContextInfo: AgentDescriptor;
  a2aClient: A2AClient | null;
  /** Travels in the header X-A2A-Agent-ID. */
  agentId: string;
  agentInfo: { agentCard?: AgentCard; businessCode?: number };
  agentLoading: boolean;
  agentConfigInfo: Record<string, unknown>;
  /** A question of this conversation is being answered. */
  chatLoading: boolean;
  loading?: boolean;
  currentIndex: number | string | null;
  taskIds: ContextTaskRef[];
  taskId: string | null;
  taskState: string;
  /** Height of the chat list in pixels. */
  viewHight: number | null;
  /** Where the agent service sends notices of ended tasks. */
  alertUrl: string;
  skillMap: { deepReasoning: boolean; deepResearch: boolean; factChecker: boolean; intranet: boolean };
  suggestQuestionList: unknown[];
  popSuggestData: { isShowPop: boolean; value: CitedSource[][] | null; flag?: 'NEWS' | 'Kesh' };
  shareQAIdList: string[];
  isShareFlag: boolean;
  audioData: { playingUuid: string };
  chatDoc: ChatDoc;
  remeFileInfo: AttachmentRecord | null;
  orvexAuth: OrvexAuth;
  orvexConfigs: OrvexConfigs;
  imgUrlBase64: { base64: string; base64Cors: string };
  /** Voice input is available. */
  isRecord: boolean;
  isInternalUser: boolean;
  artifactsObj: { noteId: string; isShow?: boolean };
  pelmoTableData: { columns: unknown[]; dataSource: unknown[] };
  selectedSkills: SelectedSkill[];
  selectedSecurities: SelectedSecurity[];
  activeSubAgent: string | null;
  editingSkill: EditingSkill | null;
  sessionMode: SessionMode | null;
  isAdvisorMode: boolean;
  /** Waits to be placed into the composer. */
  pendingPrompt: string;
  skillData: Record<'createdSkills' | 'officialSkills' | 'communitySkills', readonly unknown[]>;
  /** The title that the first answer gave the conversation. */
  contextSummary: { contextId: string; summary: string };
  shareEntryMeta: { source: string; contextId: string };
  showRechargeDialog: boolean;
  pointsBalance: number | null;
  shortCut?: Record<string, unknown>;
}

export const EMPTY_CHAT_DOC: ChatDoc = {
  init: true,
  file: null,
  files: [],
  loading: false,
  error: false,
  fulfilled: false,
};

export const EMPTY_ORVEX_AUTH: OrvexAuth = {
  loading: false,
  apiKey: '',
  authState: '0',
  applyState: '-1',
  orvexAvatar: '',
  userAvatar: '',
};

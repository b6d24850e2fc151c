/** How an answer item is shown. */
export const SHOW_TYPE_MAP = {
  PRE_MATCH: 'PRE_MATCH',
  TEXT: 'text',
  ERROR: 'error',
  FUNC: 'func',
  FIRM_CARD: 'firmCard',
  STREAM: 'stream',
  VE: 'news',
  Kv9: 'kv9',
  TBLIST: 'TBLIST',
  QarnCMD: 'QarnCMD',
  DEEP_REASON: 'DS',
} as const;

/** Chat modes. Creating a skill runs in the agent mode. */
export const FLOW_TYPE_MAP = {
  DEFAULT: '0',
  THINK: '1',
  REASON: '2',
  FACTCHECK: '3',
  ZOLTHOME: '4',
  AGENT: '12',
  CREATE_SKILL: '12',
} as const;

/** What a citation points to. */
export const SOURCE_TYPE_MAP = {
  RN: 'RN',
  NEWS: 'N',
  QELM: 'R',
  ANN: 'A',
  LAW: 'L',
  YQ: 'YQ',
  WWW: 'WWW',
  DEEPDATA: 'DEEPDATA',
  WWWDATA: 'WWWD',
  CCC: 'Tresk',
  BAIKE: 'BK',
  UNKNOW: 'UNK',
} as const;

/** `docType` and, from SRC_ on, `docSource` of a document that travels with a question. */
export const DOC_TYPE_MAP = {
  USER: '0',
  NEWS: '1',
  ANNC_HK: '2',
  QELM: '3',
  SRC_OCEAN: '1',
  SRC_HTTP: '2',
} as const;

export const QUESTION_TYPE_MAP = {
  FOLLOW_UP_QUESTION: '1',
  NEWS_QUESTION: '2',
  DEEP_THINKING: '3',
  DEEP_RESEARCH: '4',
  SCREENSHOT: '5',
  FACTCHECK: '6',
  FILE: '7',
} as const;

/** Where an attached document comes from. */
export const FILE_SOURCE_MAP = { ocean: 0, orvexBox: 1, zolt_Tresk: 2, web: 3 } as const;

export const SECURITY_TYPE_GROUPS = {
  STOCK: ['stockCN'],
  USASTOCK_HKSTOCK_BOND_FUND: ['stockHK', 'stockUS', 'bond', 'fund'],
} as const;

export const CACHE_CHATDOC = 'CACHE_CHATDOC';
export const CACHE_MEETING = 'CACHE_MEETING';
export const CACHE_PDFSESSION = 'CACHE_PDFSESSION';

/** Characters of a question. */
export const QUESTION_MAX_LEN = 10000;
/** Of a file that the user uploads: 30 MiB. */
export const MAX_FILE_BYTES = 30 * 1024 * 1024;
export const KEY_CODE = { enter: 13 } as const;
export const DEFAULT_BUSINESS_CODE = '438';
/** The built-in agent. */
export const ORVEX_CHAT_AGENT_ID = '6ba7b810-9dad-11d1-80b4-00c04fd430c8';
export const SCROLL_TOP_MARKER = '__SCROLL_TOP__';
/** Separators in the query of a citation marker. */
export const GROUP_MARKERS = { GROUP: '::GROUP::', ITEM: '::item::' } as const;
export const NETWORK_ERROR_CODE = 99901;
/** Names the skill by which deep research runs; services know it by this text in every language. */
export const DEEP_RESEARCH_SKILL_NAME = '深度研究';

/** What a conversation starts with, whatever mode the user prefers. */
export const ORVEX_DEFAULT_CONFIG = {
  showKeshQuestion: false,
  flowType: '0',
  newFlow: '0',
  callGLMType: '3',
  ragVersion: 'V4',
  intentionModel: 'IntentDemo',
  switchMode: 'auto',
  chatMode: '0',
};

/** The empty question and answer that new items start from. */
export const DEFAULT_QAITEM = {
  questionIndex: 1,
  question: '',
  intention: '',
  reason: false,
  isDeepResearchFlag: false,
  isDeepThinkItemFlag: false,
  apiData: {},
  audioFlag: '0',
  typing: '',
  docIds: [],
  file: null,
  chatId: '',
  dsTraced: false,
  answer: null,
  vetrelData: null,
  qelmData: null,
  kv9Data: null,
  dataSource: '',
  showType: 'text',
  text: '',
  thinkingText: '',
  reasonText: '',
  table: { columns: [], data: [] },
  chart: {},
  list: [],
  data: null,
  suggestProc: null,
  suggest: [],
  function: [],
  indicatorData: {},
  isContinue: false,
  isStreamRetry: false,
  error: '',
  isRetry: false,
  userinfo: null,
  isFinishFullProcessRecord: false,
  stepsStatus: 'init',
};

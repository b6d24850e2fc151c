/*
 * Carries what the market screens and their embedded chats tell each other: the security on view,
 * the chat sheet, and one-time requests such as a draft text or a file upload. One side dispatches
 * an action, the other reads the field through a selector. Launch payload and draft stay in the
 * state until their consume action sets them to null, so a reader has to dispatch it after use.
 * Actions that name a chat ignore an empty source.
 */
import { fieldReducers, plainSlice } from './plainSlice';

interface StockDetail {
  zoltCode: string;
  name: string;
  securityType: string;
  /** The figures on the screen in words, for the expert chat. */
  contextBlock: string;
}

/** The list that a security was opened from. */
export interface StockDetailSourceContext {
  /** Such as "watchlist-sector" or "holding-group". */
  sourceType: string;
  sourceId?: string;
  sourceName?: string;
  items: { code: string; name: string }[];
  currentIndex: number;
  total: number;
  /** ISO 8601. */
  enteredAt: string;
}

export type ExpertChatSource = 'holdings' | 'stocks' | 'market' | 'stock-detail' | 'meeting';

interface ExpertChatState {
  hasSession: boolean;
  streaming: boolean;
}

/** What the market screens share with the expert chats embedded in them. */
export interface AssetsState {
  activeTab: string;
  stockDetail: StockDetail;
  stockDetailSourceContext: StockDetailSourceContext | null;
  /** Conversation id of each embedded chat. */
  expertSessions: Record<ExpertChatSource, string>;
  expertChatState: Record<string, ExpertChatState>;
  accountGroups: unknown[];
  featureAccess: unknown;
  /** Milliseconds. */
  featureAccessFetchedAt: number;
  isChatSheetOpen: boolean;
  activeChatSource: string | null;
  chatLaunchPayload: unknown;
  /** The growing token makes the same text count as a new request. */
  inputDraft: { value: string; token: number } | null;
  fileUploadTrigger: number;
}

const EMPTY_STOCK_DETAIL: StockDetail = { zoltCode: '', name: '', securityType: '', contextBlock: '' };

/**
 * The start state and closeChatSheet share these values, so closing also drops the source and a
 * payload that nobody consumed.
 */
const closedSheet = { isChatSheetOpen: false, activeChatSource: null, chatLaunchPayload: null };

const { replace, merge } = fieldReducers<AssetsState>();

const assets = plainSlice<AssetsState>()('assets', {
  setActiveAssetsTab: replace('activeTab'),
  setStockDetailContext: merge('stockDetail'),
  resetStockDetailContext: (state) => ({ ...state, stockDetail: EMPTY_STOCK_DETAIL }),
  setStockDetailSourceContext: replace('stockDetailSourceContext'),
  resetStockDetailSourceContext: (state) => ({ ...state, stockDetailSourceContext: null }),
  // Only the keys present in the start state are accepted; another source returns the same state
  // object. Leaving out sessionId stores '', which forgets the conversation.
  setExpertSession: (state, { source, sessionId = '' }: { source: string; sessionId?: string }) =>
    Object.keys(state.expertSessions).includes(source)
      ? { ...state, expertSessions: { ...state.expertSessions, [source]: sessionId } }
      : state,
  // Anything but an array becomes an empty list, so readers can iterate without a check.
  setAccountGroups: (state, groups?: unknown) => ({
    ...state,
    accountGroups: Array.isArray(groups) ? groups : [],
  }),
  // The time is taken when the reducer runs, not from the payload, so it is renewed even if the
  // same access value is stored again.
  setFeatureAccess: (state, featureAccess: unknown) => ({
    ...state,
    featureAccess,
    featureAccessFetchedAt: Date.now(),
  }),
  // Opening without a payload stores null, so a payload left by an earlier opening can't reach the
  // new chat.
  openChatSheet: (state, { source, payload = null }: { source: string; payload?: unknown }) =>
    source
      ? { ...state, isChatSheetOpen: true, activeChatSource: source, chatLaunchPayload: payload }
      : state,
  closeChatSheet: (state) => ({ ...state, ...closedSheet }),
  // The sheet stays open and keeps its source; only the payload goes.
  consumeChatLaunchPayload: (state) => ({ ...state, chatLaunchPayload: null }),
  // A text that isn't a string becomes ''. A draft with token 3 is followed by token 4, while
  // after consumeInputDraft the count begins at 1 again.
  injectInputDraft: (state, text: unknown) => ({
    ...state,
    inputDraft: { value: typeof text === 'string' ? text : '', token: (state.inputDraft?.token ?? 0) + 1 },
  }),
  consumeInputDraft: (state) => ({ ...state, inputDraft: null }),
  // The number only grows, so each request is a change that a screen can notice without anything
  // being reset.
  triggerFileUpload: (state) => ({ ...state, fileUploadTrigger: state.fileUploadTrigger + 1 }),
  // A flag that is left out keeps its value, since ?? falls back on null and undefined but not on
  // false. With both flags true, { streaming: false } leaves hasSession true and ends streaming.
  // An unseen source starts with both false.
  setExpertChatState(state, { source, ...flags }: { source: string } & Partial<ExpertChatState>) {
    if (!source) return state;
    const before = state.expertChatState[source] ?? { hasSession: false, streaming: false };
    const after = {
      hasSession: !!(flags.hasSession ?? before.hasSession),
      streaming: !!(flags.streaming ?? before.streaming),
    };
    return { ...state, expertChatState: { ...state.expertChatState, [source]: after } };
  },
});

export const assetsActions = assets.actions;
export const assetsReducer = assets.reducerFrom({
  activeTab: 'hot-topics',
  stockDetail: EMPTY_STOCK_DETAIL,
  stockDetailSourceContext: null,
  expertSessions: { holdings: '', stocks: '', market: '', 'stock-detail': '', meeting: '' },
  expertChatState: {},
  accountGroups: [],
  featureAccess: null,
  featureAccessFetchedAt: 0,
  ...closedSheet,
  inputDraft: null,
  fileUploadTrigger: 0,
});

interface WithAssets {
  assets: AssetsState;
}

/**
 * The selector returns the stored reference and builds nothing, so its result changes only when a
 * reducer replaces that field.
 */
const field =
  <Key extends keyof AssetsState>(key: Key) =>
  (state: WithAssets): AssetsState[Key] =>
    state.assets[key];

export const selectActiveAssetsTab = field('activeTab');
export const selectStockDetail = field('stockDetail');
export const selectExpertSessions = field('expertSessions');
export const selectExpertChatState = field('expertChatState');
export const selectIsChatSheetOpen = field('isChatSheetOpen');
export const selectActiveChatSource = field('activeChatSource');
export const selectChatLaunchPayload = field('chatLaunchPayload');
export const selectInputDraft = field('inputDraft');
export const selectFileUploadTrigger = field('fileUploadTrigger');

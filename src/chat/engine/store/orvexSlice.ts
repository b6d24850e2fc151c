/*
 * Keeps the question list of the older chat together with its flags, attached document and choice
 * of questions to share. Items are appended, then updated by index; sharing looks up an item's
 * neighbour in the same list, so the order of qaList matters. The slice is built twice: once for
 * the shared action creators, and once in each createOrvexSlice call for a reducer with its own
 * clock. Both use the same action types, which is why the actions fit the reducer.
 */
import { DEFAULT_QAITEM, ORVEX_DEFAULT_CONFIG } from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import { EMPTY_ORVEX_AUTH, type OrvexAuth } from './A2AState';
import type { AttachmentRecord, ChatDoc } from '../conversation/ChatAttachment';
import { CACHE_KEY_QALIST } from '../conversation/conversationConstants';
import { fieldReducers, plainSlice } from './plainSlice';

/** A question of the older chat, which answered in one piece. Deep research made two items, reasoning and answer. */
export interface OrvexQAItem {
  index: string;
  createTime?: string;
  isDeepResearchFlag?: boolean;
  reason?: unknown;
  [name: string]: unknown;
}

/** State of the older single-answer chat, restored from storage at start. */
export interface OrvexState {
  typistLoading: boolean;
  streamLoading: boolean;
  isV2Loading: boolean;
  traceLoading: boolean;
  qaList: OrvexQAItem[];
  feedback: unknown;
  chatDoc: ChatDoc;
  shortCut: { flag: string; text: string };
  isDeepSeekFlag: boolean;
  remeFileInfo: AttachmentRecord | null;
  orvexAuth: OrvexAuth;
  audioData: { playingUuid: string };
  orvexConfigs: Record<string, unknown>;
  popSuggestData: { isShowPop: boolean; value: unknown };
  shareQAIdList: string[];
  isShareFlag: boolean;
  isPollingTask: boolean;
}

const EMPTY_CHAT_DOC: ChatDoc = { init: true, file: null, loading: false, error: false, fulfilled: false };

/** Nothing writes these keys any more; lists of earlier versions are still taken up. */
function restoredQAList(): OrvexQAItem[] {
  try {
    const session = sessionStorage.getItem(CACHE_KEY_QALIST);
    let list: unknown;
    // An empty session list counts as none, and the list of earlier visits is tried. A session
    // that can't be parsed throws instead and ends in the empty list, without trying localStorage.
    if (session && session !== '[]') {
      list = JSON.parse(session);
    } else {
      // Without an entry, expires is undefined, the comparison is false and historyQAList is never
      // parsed. The list inside the record is itself a JSON string, hence the second parse.
      const { expires, historyQAList } = JSON.parse(localStorage.getItem('QAList') ?? '{}');
      list = expires > Date.now() ? JSON.parse(historyQAList) : [];
    }
    // Valid JSON that isn't an array is dropped here, as the reducers spread and map qaList.
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

/** The other half of a deep-research question: the two are shared together. */
function partnerOf(qaList: OrvexQAItem[], index: string): string | undefined {
  // An unknown index gives -1, so item is undefined and the next check returns early.
  const position = qaList.findIndex((item) => item.index === index);
  const item = qaList[position];
  if (!item?.isDeepResearchFlag) return undefined;
  // Reasoning stands directly before its answer, so the search goes one place forward from
  // reasoning and one back from an answer.
  const partner = qaList[position + (item.reason ? 1 : -1)];
  // The neighbour counts only if it is the opposite half: for an item with reason set,
  // partner.reason must be falsy, and the reverse. Two adjacent answers therefore never pair up.
  return partner?.isDeepResearchFlag && !partner.reason === !!item.reason ? partner.index : undefined;
}

/**
 * A list replaces the choice, while a single id toggles together with its partner.
 */
function toggledShareIds({ qaList, shareQAIdList }: OrvexState, ids: string | string[]): string[] {
  if (Array.isArray(ids)) return [...ids];
  const pair = [ids, partnerOf(qaList, ids)].filter((id) => id !== undefined);
  const others = shareQAIdList.filter((id) => !pair.includes(id));
  // The given id alone decides the direction. With ['answer'] chosen, toggling 'reason' adds only
  // 'reason', since the filter keeps 'answer' from appearing twice; toggling 'answer' again then
  // removes both.
  return shareQAIdList.includes(ids)
    ? others
    : [...shareQAIdList, ...pair.filter((id) => !shareQAIdList.includes(id))];
}

const { replace, merge } = fieldReducers<OrvexState>();

interface OrvexSliceOptions {
  /** Local time as "YYYY-MM-DD HH:mm:ss". */
  formatNow?: () => string;
}

const orvexSlice = (formatNow: () => string) =>
  plainSlice<OrvexState>()('orvex', {
    setQAList: (state, item: OrvexQAItem) => ({ ...state, qaList: [...state.qaList, { ...item }] }),
    // The payload comes last, so a given index or createTime wins over the generated one.
    appendQAItem: (state, payload: Partial<OrvexQAItem>) => ({
      ...state,
      qaList: [...state.qaList, { ...DEFAULT_QAITEM, index: newId(), createTime: formatNow(), ...payload }],
    }),
    updateQAByIndex: (state, payload: Partial<OrvexQAItem> & { index: string }) => ({
      ...state,
      qaList: state.qaList.map((item) => (item.index === payload.index ? { ...item, ...payload } : item)),
    }),
    clearQAList: (state) => ({ ...state, qaList: [] }),
    updateStorage: replace('qaList'),
    upDataShareIdList: (state, ids: string | string[]) => ({
      ...state,
      shareQAIdList: toggledShareIds(state, ids),
    }),
    clearShareIdList: (state) => ({ ...state, shareQAIdList: [] }),
    // A document with orvexFileSource starts afresh and loses the old fields; any other payload,
    // such as a change of loading, is merged into the current document.
    setChatDoc: (state, chatDoc: Partial<ChatDoc>) => ({
      ...state,
      chatDoc: chatDoc.orvexFileSource ? ({ ...chatDoc } as ChatDoc) : { ...state.chatDoc, ...chatDoc },
    }),
    // The result has neither init nor fulfilled, unlike clearChatDoc, which brings back the
    // starting document with init true.
    resetChatDoc: (state) => ({ ...state, chatDoc: { type: '', file: null, loading: false, error: false } }),
    clearChatDoc: (state) => ({ ...state, chatDoc: EMPTY_CHAT_DOC }),
    setOrvexAuth: merge('orvexAuth'),
    setAudioData: merge('audioData'),
    setShowPopData: merge('popSuggestData'),
    setShortCut: merge('shortCut'),
    setOrvexConfigs: merge('orvexConfigs'),
    setTypistLoading: replace('typistLoading'),
    setStreamLoading: replace('streamLoading'),
    setIsV2Loading: replace('isV2Loading'),
    setTraceLoading: replace('traceLoading'),
    setFeedback: replace('feedback'),
    setRemeFileInfo: replace('remeFileInfo'),
    setShowShareFlag: replace('isShareFlag'),
    setDeepSeekFlag: replace('isDeepSeekFlag'),
    setPollingTask: replace('isPollingTask'),
  });

/**
 * Only the action creators are taken from this instance, so its empty clock is never called.
 */
export const orvexActions = orvexSlice(() => '').actions;

/**
 * The stored questions are read at each call, not when the module loads. Without formatNow,
 * appended items get '' as createTime.
 */
export const createOrvexSlice = ({ formatNow = () => '' }: OrvexSliceOptions = {}) =>
  orvexSlice(formatNow).reducerFrom({
    typistLoading: false,
    streamLoading: false,
    isV2Loading: false,
    traceLoading: false,
    qaList: restoredQAList(),
    feedback: null,
    chatDoc: EMPTY_CHAT_DOC,
    shortCut: { flag: '', text: '' },
    isDeepSeekFlag: false,
    remeFileInfo: null,
    orvexAuth: EMPTY_ORVEX_AUTH,
    audioData: { playingUuid: '' },
    orvexConfigs: ORVEX_DEFAULT_CONFIG,
    popSuggestData: { isShowPop: false, value: null },
    shareQAIdList: [],
    isShareFlag: false,
    isPollingTask: false,
  });

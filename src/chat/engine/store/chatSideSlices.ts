/*
 * Builds four small independent reducers: the input area, the audio that is playing, and the chats
 * beside a document and a meeting. The two side chats come from one factory, and their slice names
 * keep their action types apart. A side chat is begun with initChat, then grows by appendQAItem
 * and is filled in by updateQAByIndex, which finds its item by index.
 */
import { CACHE_PDFSESSION } from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import { fieldReducers, plainSlice } from './plainSlice';

interface InputState {
  orvexChat: { isShowFilesList: boolean };
  docChat: Record<string, unknown>;
  meetingChat: Record<string, unknown>;
}

const input = plainSlice<InputState>()('input', {
  setOrvexInputStatus: fieldReducers<InputState>().merge('orvexChat'),
});
export const inputActions = input.actions;
export const inputReducer = input.reducerFrom({
  orvexChat: { isShowFilesList: false },
  docChat: {},
  meetingChat: {},
});

interface AudioState {
  currentAudioOfChatIndex: string | null;
}

const audio = plainSlice<AudioState>()('audio', {
  setCurrentAudioOfChatIndex: fieldReducers<AudioState>().replace('currentAudioOfChatIndex'),
});
export const audioActions = audio.actions;
export const audioReducer = audio.reducerFrom({ currentAudioOfChatIndex: null });

interface SideQAItem {
  index: string;
  apiData: Record<string, unknown>;
  question: string;
  answer: string;
  audioFlag: string;
  [name: string]: unknown;
}

/** The small chats beside a document and beside a meeting. */
interface SideChatState {
  typistLoading: boolean;
  session: Record<string, unknown>;
  qaList: SideQAItem[];
  audioData: { playingUuid: string };
}

const emptySideChat: SideChatState = {
  typistLoading: false,
  session: {},
  qaList: [],
  audioData: { playingUuid: '' },
};

const { replace, merge } = fieldReducers<SideChatState>();

/**
 * onInit holds the extra fields that initChat resets: the document chat also ends typistLoading,
 * the meeting chat leaves it as it is.
 */
const sideChat = <Name extends string>(name: Name, onInit: Partial<SideChatState>) =>
  plainSlice<SideChatState>()(name, {
    setTypistLoading: replace('typistLoading'),
    // Without a payload or session the spread yields {}, so nothing of the former session remains.
    // audioData isn't touched.
    initChat: (state, payload?: { session?: Record<string, unknown> } | null) => ({
      ...state,
      ...onInit,
      session: { ...payload?.session },
      qaList: [],
    }),
    // The payload is spread last and overrides the defaults. A caller that wants to update the
    // item later passes its own index, because the generated one isn't handed back.
    appendQAItem: (state, payload: Partial<SideQAItem>) => ({
      ...state,
      qaList: [
        ...state.qaList,
        { index: newId(), apiData: {}, question: '', answer: '', audioFlag: '0', ...payload },
      ],
    }),
    // An unknown index changes no item and adds none, though the list is still a new array.
    updateQAByIndex: (state, payload: Partial<SideQAItem> & { index: string }) => ({
      ...state,
      qaList: state.qaList.map((item) => (item.index === payload.index ? { ...item, ...payload } : item)),
    }),
    clearQAList: (state) => ({ ...state, qaList: [] }),
    setAudioData: merge('audioData'),
  });

/** Nothing writes this key any more; a session of an earlier version is still taken up. */
function restoredDocChat(): SideChatState {
  // Access to the storage sits inside the try too, so an environment without sessionStorage gets
  // the empty chat.
  try {
    const stored: unknown = JSON.parse(sessionStorage.getItem(CACHE_PDFSESSION) ?? 'null');
    // The stored fields are laid over the empty chat, so a session that lacks some still gets
    // their defaults. Null, which also stands for a missing key, fails this test.
    if (typeof stored === 'object' && stored && !Array.isArray(stored))
      return { ...emptySideChat, ...stored };
  } catch {
    // An unreadable session counts as none.
  }
  return emptySideChat;
}

const doc = sideChat('doc', { typistLoading: false });
export const docActions = doc.actions;
/**
 * The storage is read once, when the module loads.
 */
export const docReducer = doc.reducerFrom(restoredDocChat());

const meeting = sideChat('meeting', {});
export const meetingActions = meeting.actions;
export const meetingReducer = meeting.reducerFrom(emptySideChat);

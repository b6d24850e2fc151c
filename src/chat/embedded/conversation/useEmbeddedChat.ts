import {
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { useSelector, useStore } from 'react-redux';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import type { AnswerEvents } from '~/chat/engine/item/useAnswerEvents';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { assetsActions, type AssetsState, type ExpertChatSource } from '~/chat/engine/store/assetsSlice';
import type { ConversationState, ConversationStore } from '~/chat/engine/store/ConversationStore';
import { translate } from '~/i18n/translate';
import { meetingChatIdentity } from '../meeting/meetingChatIdentity';
import { useChatIdentity } from '../meeting/useChatIdentity';
import type { EmbeddedConversation } from './AssetsChatItem';
import { EmbeddedChat } from './EmbeddedChat';
import type { QuestionSetting } from './embeddedQuestion';
import type { EmbeddedSource } from './embeddedSources';
import {
  forgetConversation,
  isConversationId,
  loadKeptConversation,
  saveConversation,
} from './keptConversation';

const SAVE_DELAY_MS = 400;

interface EmbeddedChatChoices {
  source: EmbeddedSource;
  /** Names the conversation on the device. */
  storageKey: string;
  setting: QuestionSetting;
  /** For a conversation that somebody else keeps: the same object as long as it goes on. */
  initialConversation?: EmbeddedConversation;
  onConversationChange?: (conversation: EmbeddedConversation) => void;
}

/** The conversation with one expert: taken up where it was left, kept on the device as it grows. */
export function useEmbeddedChat({
  source,
  storageKey,
  setting,
  initialConversation: controlled,
  onConversationChange,
}: EmbeddedChatChoices) {
  const store: ConversationStore = useStore<ConversationState>();
  const identity = useChatIdentity();
  const place = `${source} ${storageKey} ${useOwnerKey()}`;
  const begin = () => ({
    place,
    identity,
    controlled,
    chat: new EmbeddedChat({
      store,
      source,
      // The identity decides what is read.
      conversation:
        controlled ?? (identity === meetingChatIdentity() ? loadKeptConversation(storageKey) : null),
      isControlled: !!controlled,
    }),
  });
  const [known, setKnown] = useState(begin);
  let shown = known;
  const isSame = known.place === place && known.controlled === controlled;
  if (!isSame || known.identity !== identity) {
    // What he has asked goes on when the phone only now names the user.
    const goesOn = isSame && known.chat.view.get().qas.length > 0;
    shown = goesOn ? { ...known, identity } : begin();
    setKnown(shown);
  }
  const { chat } = shown;
  useLayoutEffect(() => chat.setSetting(setting), [chat, setting]);
  const { contextId, recordId, qas, isSending } = useSyncExternalStore(chat.view.subscribe, chat.view.get);

  const tell = useEffectEvent((conversation: EmbeddedConversation) => onConversationChange?.(conversation));
  const told = useRef<EmbeddedChat>(undefined);
  const keptCount = useRef(qas.length);
  useEffect(() => {
    const conversation = { contextId, recordId, qas };
    if (controlled) {
      // It begins as he knows it.
      if (told.current === chat) tell(conversation);
      told.current = chat;
      return undefined;
    }
    if (qas.length === 0) return undefined;
    const save = () => {
      if (identity === meetingChatIdentity()) saveConversation(storageKey, conversation);
    };
    // An answer may grow for long without a rest; by then the page may be gone, and the question with it.
    if (keptCount.current !== qas.length) save();
    keptCount.current = qas.length;
    const timer = setTimeout(save, SAVE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [controlled, chat, storageKey, identity, contextId, recordId, qas]);
  const beginAnew = useCallback(() => {
    if (!controlled) forgetConversation(storageKey);
    chat.restart();
  }, [controlled, chat, storageKey]);
  // Whoever keeps the conversation looks after it himself.
  useEffect(() => {
    if (controlled) return undefined;
    return conversationChanges.watch(() => {
      if (conversationChanges.has(chat.view.get().contextId, 'deleted')) beginAnew();
    });
  }, [controlled, chat, beginAnew]);
  // Whoever keeps the conversation doesn't expect anything after this.
  useEffect(() => (controlled ? () => void chat.leave() : undefined), [controlled, chat]);

  /** The assistant over a security's page has a conversation for each, of which the store doesn't know. */
  const isListed = storageKey === source;
  const listed = useSelector(
    ({ assets }: { assets: AssetsState }) => assets.expertSessions[source as ExpertChatSource] ?? '',
  );
  // Anything but an id there asks for a new conversation.
  const isReset = isListed && !controlled && listed !== '' && !isConversationId(listed);
  useLayoutEffect(() => {
    if (isReset) beginAnew();
  }, [isReset, beginAnew]);
  useEffect(() => {
    if (isListed) store.dispatch(assetsActions.setExpertSession({ source, sessionId: contextId }));
  }, [store, source, contextId, isListed]);
  useEffect(() => {
    store.dispatch(
      assetsActions.setExpertChatState({ source, streaming: isSending, hasSession: qas.length > 0 }),
    );
  }, [store, source, isSending, qas.length]);
  return {
    chat,
    contextId,
    qas,
    isSending,
    events: useMemo(
      () => answerEvents(chat, { store, isSending, beginAnew }),
      [chat, store, isSending, beginAnew],
    ),
  };
}

interface ChatControls {
  store: ConversationStore;
  isSending: boolean;
  beginAnew: () => void;
}

/** What the parts of an answer can ask for. */
function answerEvents(
  chat: EmbeddedChat,
  { store, isSending, beginAnew }: ChatControls,
): Partial<AnswerEvents> {
  const choose = (skill: SelectedSkill) => store.dispatch(a2aActions.setSelectedSkills([skill]));
  const send = (question: string, options?: object) => void chat.send(question, { ...options });
  return {
    'A2A.ToolCall': {
      isChatBusy: isSending,
      onSkillTask: (skill, task) => {
        if (isSending) return;
        choose(skill);
        send(task);
      },
      onNewSkill: (skill) => {
        if (isSending) return;
        beginAnew();
        choose(skill);
      },
      onTopicExpoundExecute: () => send(translate('execute_now'), { messageType: 'approve_plan' }),
      onTopicExpoundModify: ({ action, title = '' }) => {
        if (action === 'submit') send(`已修改研究计划：${title}`, { messageType: 'approve_plan' });
      },
    },
    'A2A.ResetQuestion': {
      isLoading: isSending,
      onReset: chat.askAgain,
    },
    'A2A.RecommendQuestions': { onQuestion: (question) => send(question) },
    'A2A.StrategyBackTestOpt': { onQuestion: ({ question, ...options }) => send(question, options) },
  };
}

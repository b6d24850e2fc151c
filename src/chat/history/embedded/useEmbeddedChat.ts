import { useEffect, useLayoutEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { useStore } from 'react-redux';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import type { AnswerEvents } from '~/chat/engine/item/useAnswerEvents';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import type { ConversationState, ConversationStore } from '~/chat/engine/store/ConversationStore';
import { translate } from '~/i18n/translate';
import { EmbeddedChat } from './EmbeddedChat';
import type { StockContext } from './embeddedQuestion';
import type { EmbeddedSource } from './embeddedSources';
import { loadConversation, saveConversation } from './keptConversation';
import { meetingChatIdentity } from './meetingChatIdentity';

const SAVE_DELAY_MS = 400;

/** Another user gets his own conversation, also while the view is open. */
function useIdentity(): string {
  const [identity, setIdentity] = useState(meetingChatIdentity);
  useEffect(() => {
    const read = () => setIdentity(meetingChatIdentity());
    window.addEventListener('focus', read);
    window.addEventListener(SESSION_REFRESHED_EVENT, read);
    return () => {
      window.removeEventListener('focus', read);
      window.removeEventListener(SESSION_REFRESHED_EVENT, read);
    };
  }, []);
  return identity;
}

/** The conversation with one expert: taken up where it was left, kept on the device as it grows. */
export function useEmbeddedChat(source: EmbeddedSource, key: string, stock: StockContext) {
  const store: ConversationStore = useStore<ConversationState>();
  const identity = useIdentity();
  const chat = useMemo(
    () =>
      new EmbeddedChat({
        store,
        source,
        // The identity decides what is read.
        conversation: identity === meetingChatIdentity() ? loadConversation(key) : null,
      }),
    [store, source, key, identity],
  );
  useLayoutEffect(() => chat.setStock(stock), [chat, stock]);
  const state = useSyncExternalStore(chat.view.subscribe, chat.view.get);
  const { contextId, recordId, qas, isSending } = state;

  useEffect(() => {
    if (qas.length === 0) return undefined;
    const save = () => {
      if (identity === meetingChatIdentity()) saveConversation(key, { contextId, recordId, qas });
    };
    const timer = setTimeout(save, SAVE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [key, identity, contextId, recordId, qas]);
  useEffect(() => {
    store.dispatch(assetsActions.setExpertSession({ source, sessionId: contextId }));
  }, [store, source, contextId]);
  useEffect(() => {
    store.dispatch(
      assetsActions.setExpertChatState({ source, streaming: isSending, hasSession: qas.length > 0 }),
    );
  }, [store, source, isSending, qas.length]);

  const events = useMemo((): Partial<AnswerEvents> => {
    const send = (question: string, options?: object) => void chat.send(question, { ...options });
    return {
      'A2A.ToolCall': {
        onTopicExpoundExecute: () => send(translate('execute_now'), { messageType: 'approve_plan' }),
        onTopicExpoundModify: ({ action, title = '' }) => {
          if (action === 'submit') send(`已修改研究计划：${title}`, { messageType: 'approve_plan' });
        },
      },
      'A2A.ResetQuestion': {
        isLoading: isSending,
        onReset: () => {
          const { qas: all } = chat.view.get();
          const last = all[all.length - 1];
          if (last) send(last.words ?? last.question);
        },
      },
      'A2A.RecommendQuestions': { onQuestion: (question) => send(question) },
      'A2A.StrategyBackTestOpt': { onQuestion: ({ question, ...options }) => send(question, options) },
    };
  }, [chat, isSending]);
  return { chat, events, qas, isSending };
}

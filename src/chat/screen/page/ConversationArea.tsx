import { useEffect } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { preloadLater } from '~/ui/preloadLater';
import type { ChatPageState } from './useChatPage';
import './ChatFrame.css';

const ClientConversation = lazyComponent(() =>
  import('./ClientConversation').then((m) => m.ClientConversation),
);
const Conversation = lazyComponent(() =>
  import(/* webpackChunkName: "chat-item" */ './Conversation').then((m) => m.Conversation),
);
const ConversationSkeleton = lazyComponent(() =>
  import('./ConversationSkeleton').then((m) => m.ConversationSkeleton),
);
const StartArea = lazyComponent(() =>
  import(/* webpackChunkName: "chat-start" */ './StartArea').then((m) => m.StartArea),
);

/** Loaded with the first question, what draws its answer would hold it up on a slow line. */
const preloadAnswers = () =>
  Promise.all([
    Conversation.preload(),
    import(/* webpackChunkName: "chat-item" */ '~/chat/render/tree/answerRegistry').then((m) =>
      m.preloadRenderers(),
    ),
  ]);

/** The conversation, what stands for it while it loads, or what the page shows before there is one. */
export function ConversationArea({ page }: { page: ChatPageState }) {
  const { place, partner, listRef, readAloud, hasQuestions, isRestoring } = page;
  const { isClientRecord, isNewHome, isWorkAgent } = place;
  useEffect(() => preloadLater(preloadAnswers), []);

  const choose = () => {
    if (isRestoring) return <ConversationSkeleton isClientRecord={isClientRecord} />;
    if (!hasQuestions || partner.isAwaited) return <StartArea page={page} />;
    const list = {
      chatListContainerRef: listRef,
      playback: isNewHome ? readAloud : null,
      workAgent: isWorkAgent,
    };
    return isClientRecord ? (
      <ClientConversation place={place} {...list} />
    ) : (
      <Conversation personalAssistant={partner.person} {...list} />
    );
  };
  return (
    <div ref={listRef} className="chat-list-container">
      <LazyPart placeholder={<div className="orvex27-welcome-banner" />}>{choose()}</LazyPart>
    </div>
  );
}

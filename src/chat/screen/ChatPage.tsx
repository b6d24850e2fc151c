import { Suspense, useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import { useSearchParams } from 'react-router';
import { QuestionInputBar } from '~/chat/composer/bar/QuestionInputBar';
import type { A2AState } from '~/chat/engine/A2AState';
import { a2aActions } from '~/chat/engine/a2aSlice';
import { acquireSendLock, hasActiveQuestion } from '~/chat/engine/sendLock';
import { appStore } from '~/chat/engine/store';
import { lazyComponent } from '~/ui/lazyComponent';
import { useCopyButtonToggle } from '~/chat/render/text/useCopyButtonToggle';
import { ArtifactsList } from './ArtifactsList';
import './ChatPage.css';

const ChatList = lazyComponent(() =>
  import(/* webpackChunkName: "chat-item" */ './list/ChatList').then((m) => m.ChatList),
);

const CitationSheet = lazyComponent(() =>
  import('~/chat/render/text/sources/CitationSheet').then((m) => m.CitationSheet),
);

function ask(question: string): boolean {
  const lock = acquireSendLock(appStore);
  if (!lock) return false;
  const { chatMode, switchMode } = appStore.getState().a2a.orvexConfigs;
  appStore.dispatch(a2aActions.appendQAItem({ question, loading: true, chatMode, switchMode }));
  lock.release();
  return true;
}

export function ChatPage() {
  const list = useRef<HTMLDivElement>(null);
  const [query] = useSearchParams();
  const contextId = query.get('contextId');
  const qaList = useSelector(({ a2a }: { a2a: A2AState }) => a2a.qaList);
  const isBusy = useSelector(({ a2a }: { a2a: A2AState }) => a2a.chatLoading || hasActiveQuestion(a2a));
  const isCitationOpen = useSelector(({ a2a }: { a2a: A2AState }) => a2a.popSuggestData.isShowPop);
  const noteId = useSelector(({ a2a }: { a2a: A2AState }) => a2a.artifactsObj.noteId);
  useCopyButtonToggle();
  useEffect(() => {
    if (contextId) void import('./opening/loadConversation').then((m) => m.loadConversation(contextId));
  }, [contextId]);
  return (
    <main className="orvex-chat-page">
      <div ref={list} className="chat-list-container">
        <Suspense>{qaList.length > 0 && <ChatList data={qaList} chatListContainerRef={list} />}</Suspense>
      </div>
      <QuestionInputBar getSearchData={ask} globalLoading={isBusy} />
      <ArtifactsList noteId={noteId} />
      <Suspense>{isCitationOpen && <CitationSheet />}</Suspense>
    </main>
  );
}

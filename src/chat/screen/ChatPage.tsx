import { Suspense, useRef, useState, type FormEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { A2AState } from '~/chat/engine/A2AState';
import { a2aActions } from '~/chat/engine/a2aSlice';
import { acquireSendLock, hasActiveQuestion } from '~/chat/engine/sendLock';
import { appStore } from '~/chat/engine/store';
import { useCopyButtonToggle } from '~/chat/render/text/useCopyButtonToggle';
import { lazyComponent } from '~/ui/lazyComponent';
import { ArtifactsList } from './ArtifactsList';
import './ChatPage.css';

/** Comes after the message box: with it the agent client and the stream of the answers. */
const ChatListItem = lazyComponent(() =>
  import(/* webpackChunkName: "chat-item" */ '~/chat/engine/ChatListItem').then((m) => m.ChatListItem),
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

/** A question goes out, its answer streams in. */
export function ChatPage() {
  const { t } = useTranslation();
  const list = useRef<HTMLDivElement>(null);
  const [text, setText] = useState('');
  const qaList = useSelector(({ a2a }: { a2a: A2AState }) => a2a.qaList);
  const isBusy = useSelector(({ a2a }: { a2a: A2AState }) => a2a.chatLoading || hasActiveQuestion(a2a));
  const isCitationOpen = useSelector(({ a2a }: { a2a: A2AState }) => a2a.popSuggestData.isShowPop);
  const noteId = useSelector(({ a2a }: { a2a: A2AState }) => a2a.artifactsObj.noteId);
  useCopyButtonToggle();

  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (text.trim() && ask(text.trim())) setText('');
  };

  return (
    <main className="orvex-chat-page">
      <div ref={list} className="orvex-chat-page__list">
        <Suspense>
          {qaList.map((item) => (
            <ChatListItem key={item.index} data={item} chatListContainerRef={list} />
          ))}
        </Suspense>
      </div>
      <form className="orvex-chat-page__box" onSubmit={submit}>
        <textarea
          id="zolt-orvex-textarea"
          rows={1}
          value={text}
          placeholder={t('howCanIHelpYou')}
          onFocus={ChatListItem.preload}
          onChange={(event) => setText(event.target.value)}
        />
        {isBusy ? (
          <button type="button" onClick={() => window.orvexChatAbort?.onAbort()}>
            {t('assetsChatStop')}
          </button>
        ) : (
          <button type="submit" disabled={!text.trim()}>
            {t('Send')}
          </button>
        )}
      </form>
      <ArtifactsList noteId={noteId} />
      <Suspense>{isCitationOpen && <CitationSheet />}</Suspense>
    </main>
  );
}

import { Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { QuestionInputBar } from '~/chat/composer/bar/QuestionInputBar';
import type { A2AState } from '~/chat/engine/A2AState';
import type { QAItem } from '~/chat/engine/QAItem';
import { hasActiveQuestion } from '~/chat/engine/sendLock';
import { getFirstComponentProps } from '~/chat/engine/UIState';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { lazyComponent } from '~/ui/lazyComponent';
import { StatusPanel } from '~/ui/StatusPanel';
import type { ChatPageState } from './useChatPage';

const PointsBanner = lazyComponent(() => import('../points/PointsBanner').then((m) => m.PointsBanner));
const ShareDock = lazyComponent(() => import('~/chat/history/ShareDock').then((m) => m.ShareDock));
const NewChatPlaceholder = lazyComponent(() =>
  import('../start/NewChatPlaceholder').then((m) => m.NewChatPlaceholder),
);

type WithConversation = { a2a: A2AState };

/** A research is over with its report: what comes next is another conversation. */
function hasReport({ uiState }: QAItem): boolean {
  const { results } = getFirstComponentProps(uiState, 'A2A.DeepResearchReport');
  return (
    Array.isArray(results) && results.some((one: { files?: { url?: string }[] }) => !!one.files?.[0]?.url)
  );
}

/** The input bar, or what stands in its place. */
export function ChatBottom({ page }: { page: ChatPageState }) {
  const { t } = useTranslation();
  const { place, partner, guide, isSharing, hasQuestions } = page;
  const isAnswering = useSelector(({ a2a }: WithConversation) => a2a.chatLoading || hasActiveQuestion(a2a));
  const isStarting = useSelector(({ a2a }: WithConversation) => a2a.qaList.some(({ init }) => !init));
  const isOver = useSelector(({ a2a }: WithConversation) => a2a.qaList.some(hasReport));
  const chatDoc = useSelector(({ a2a }: WithConversation) => a2a.chatDoc);
  const isStart = place.isNewHome && !hasQuestions;

  if (page.isRestoring || (place.isClientRecord && !isSharing)) return null;
  if (isOver && !isSharing) {
    return (
      <Suspense>
        <NewChatPlaceholder />
      </Suspense>
    );
  }
  return (
    <>
      <Suspense>{isSharing && <ShareDock />}</Suspense>
      {/* Keeps what was typed. */}
      <div className="question-input-bar-container" hidden={isSharing}>
        <ErrorCatcher
          fallback={(retry) => (
            <StatusPanel role="alert" title={t('Error')} actions={[{ label: t('Retry'), onClick: retry }]} />
          )}
        >
          <QuestionInputBar
            key={`${partner.key} ${page.chatKey}`}
            ref={page.inputRef}
            chatDoc={chatDoc}
            chatListContainerRef={page.listRef}
            getSearchData={guide.send}
            onValueChange={hasQuestions ? undefined : guide.onValueChange}
            fileParseLoading={chatDoc.loading}
            globalLoading={isAnswering || page.isRevealing || !partner.isReady}
            sendBlocked={isStarting}
            fixedExpertLabel={page.workAgentLabel || partner.person?.displayName}
            fixedExpertIcon={partner.person?.avatarUrl}
            hideSelectedSkillTags={isStart && guide.variant === 'A'}
            inlineSuggestions={place.isNewHome}
            showFileBoxButton
            showModeHint={isStart}
            topSlot={
              hasQuestions && (
                <Suspense>
                  <PointsBanner />
                </Suspense>
              )
            }
          />
        </ErrorCatcher>
      </div>
    </>
  );
}

import { useSelector } from 'react-redux';
import { useHasReader } from '~/app/net/useHasReader';
import { QuestionInputBar } from '~/chat/composer/bar/QuestionInputBar';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { hasActiveQuestion } from '~/chat/engine/conversation/sendLock';
import { getFirstComponentProps } from '~/chat/engine/protocol/UIState';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { useUnheardQuestion } from '../sending/useUnheardQuestion';
import type { ChatPageState } from './useChatPage';

const PointsBanner = lazyComponent(() => import('../points/PointsBanner').then((m) => m.PointsBanner));
const ShareDock = lazyComponent(() => import('~/chat/share/ShareDock').then((m) => m.ShareDock));
const NewChatPlaceholder = lazyComponent(() =>
  import('../start/NewChatPlaceholder').then((m) => m.NewChatPlaceholder),
);

/** A research is over with its report: what comes next is another conversation. */
function hasReport({ uiState }: QAItem): boolean {
  const { results } = getFirstComponentProps(uiState, 'A2A.DeepResearchReport');
  return (
    Array.isArray(results) && results.some((one: { files?: { url?: string }[] }) => !!one.files?.[0]?.url)
  );
}

/** The input bar, or what stands in its place. */
export function ChatBottom({ page }: { page: ChatPageState }) {
  const { place, partner, guide, isSharing, hasQuestions } = page;
  const isAnswering = useSelector(({ a2a }: ConversationState) => a2a.chatLoading || hasActiveQuestion(a2a));
  const isStarting = useSelector(({ a2a }: ConversationState) => a2a.qaList.some(({ init }) => !init));
  const isOver = useSelector(({ a2a }: ConversationState) => a2a.qaList.some(hasReport));
  const chatDoc = useSelector(({ a2a }: ConversationState) => a2a.chatDoc);
  const isStart = place.isNewHome && !hasQuestions;
  const hasReader = useHasReader();
  useUnheardQuestion(page);

  // Nobody would answer.
  if (!hasReader || page.isRestoring || (place.isClientRecord && !isSharing)) return null;
  // A team's expert has one conversation, which goes on.
  if (isOver && !isSharing && !place.isWorkAgent) {
    return (
      <LazyPart>
        <NewChatPlaceholder person={partner.person} />
      </LazyPart>
    );
  }
  return (
    <>
      <LazyPart>
        {isSharing && <ShareDock listRef={page.listRef} isClientRecord={place.isClientRecord} />}
      </LazyPart>
      {/* Keeps what was typed. */}
      <div className="question-input-bar-container" hidden={isSharing}>
        <LazyPart>
          <QuestionInputBar
            key={`${partner.key} ${page.chatKey}`}
            ref={page.inputRef}
            keptAs={place.boxName}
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
                <LazyPart ifFails="placeholder">
                  <PointsBanner page={page} />
                </LazyPart>
              )
            }
          />
        </LazyPart>
      </div>
    </>
  );
}

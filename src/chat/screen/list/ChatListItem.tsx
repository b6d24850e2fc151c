import { memo, useMemo, type RefObject } from 'react';
import { useSelector } from 'react-redux';
import { ChatQARow, type ClientIdentity } from '~/chat/render/text/ChatQARow';
import { A2AStateUI } from '~/chat/render/tree/A2AStateUI';
import { ShareSelectCheckbox } from '~/chat/render/tree/question/ShareSelectCheckbox';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { skillTaps } from '~/chat/session/skillTaps';
import { translate } from '~/i18n/translate';
import { AnswerAvatar } from '~/chat/render/text/AnswerAvatar';
import { ResourceRepoProvider } from '~/chat/engine/item/answerContexts';
import { AnswerFooterScope } from '~/chat/render/footer/AnswerFooterScope';
import './ChatListItem.css';
import { ConnectionNotice, isNoticeShown } from './ConnectionNotice';
import { MissingAnswer } from './MissingAnswer';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import type { StreamView } from '~/chat/engine/stream/Question';
import type { QuestionFacts } from '~/chat/engine/conversation/QuestionFacts';
import { RevealedReply } from './RevealedReply';
import { hasAnswerContent } from '~/chat/engine/protocol/UIState';
import { useAnswerEvents } from '~/chat/engine/item/useAnswerEvents';
import { useQuestionStream } from '~/chat/engine/stream/useQuestionStream';
import { currentWorkIdentity } from '~/work/data/requests/workIdentity';
import { useFollowAnswer } from './useFollowAnswer';

interface ChatListItemProps {
  data: QAItem;
  /** The element in which the list scrolls. */
  chatListContainerRef: RefObject<HTMLElement | null>;
  workAgent?: boolean;
  readOnly?: boolean;
  personalAssistant?: PersonalAssistant | null;
  /** Given when an advisor reads a client's conversation. */
  clientIdentity?: ClientIdentity | null;
}

/** Nothing has come, and nothing is on its way. */
const isAnswerMissing = ({ uiState, taskState, connection, stopRequested }: StreamView, readOnly: boolean) =>
  !hasAnswerContent(uiState) &&
  (readOnly ||
    stopRequested ||
    taskState.startsWith('cancel') ||
    !['connecting', 'streaming'].includes(connection));

function useQuestionInfo(item: QAItem, completedAt: string | undefined, isLast: boolean, workAgent: boolean) {
  return useMemo((): QuestionFacts => {
    const resourceRepoId = workAgent ? item.resourceRepoId : undefined;
    return {
      question: item.question,
      questionIndexID: item.index,
      completedAt,
      taskId: item.taskId,
      itemContextId: resourceRepoId || item.itemContextId,
      resourceRepoId,
      dev: item.dev,
      chatMode: item.chatMode,
      isLastQuestion: isLast,
      selectedSkillIds: item.selectedSkillIds,
    };
  }, [item, completedAt, isLast, workAgent]);
}

/** One question with its answer as it grows. */
export const ChatListItem = memo(function ChatListItem({
  data,
  chatListContainerRef,
  workAgent = false,
  readOnly = false,
  personalAssistant,
  clientIdentity,
}: ChatListItemProps) {
  const { view, stream } = useQuestionStream(data, {
    readOnly,
    workIdentity: workAgent ? currentWorkIdentity : undefined,
  });
  const { uiState, taskState, loading, connection, errorText } = view;
  const isLast = useSelector(({ a2a }: ConversationState) => a2a.qaList.slice(-1)[0]?.index === data.index);
  const listHeight = useSelector(({ a2a }: ConversationState) => (isLast ? a2a.viewHight : null));
  const events = useAnswerEvents(data, { readOnly, isLoading: loading, skillTaps });
  const questionInfo = useQuestionInfo(data, view.completedAt, isLast, workAgent);
  const { row, showQuestion } = useFollowAnswer(chatListContainerRef, isLast && loading);

  const isMissing = isAnswerMissing(view, readOnly);
  const hasNotice = !readOnly && isNoticeShown(view);
  const footer = { answerIndex: data.index, taskState, uiState };

  return (
    <ResourceRepoProvider resourceRepoId={questionInfo.resourceRepoId}>
      <ChatQARow
        renderDomRef={row}
        clientIdentity={clientIdentity}
        question={data.question}
        file={data.file}
        files={data.files}
        selectedSkills={data.selectedSkillMetas}
        taskId={data.taskId}
        index={data.index}
        itemIsloading={loading}
        chatItemCls={`chat-list-item chat-list-item-${data.index}`}
        isLastQA={isLast}
        viewHight={listHeight}
        hasAnswerContent={!isMissing}
      >
        {isMissing ? (
          <>
            <MissingAnswer
              item={data}
              view={view}
              readOnly={readOnly}
              onAskAgain={() => {
                stream.askAgain();
                // No new row tells the list to make room.
                showQuestion();
              }}
              onAskAnew={events['A2A.ResetQuestion']?.onReset}
            />
            {!data.consultationDenied && <AnswerFooterScope {...footer} />}
          </>
        ) : (
          <>
            <div className="chat-list-item-answer">
              <h3 className="orvex-unseen">{translate('chat.answer')}</h3>
              <AnswerAvatar personalAssistant={personalAssistant} />
              <div className="orvex-icon-share-select-box">
                <ShareSelectCheckbox taskId={data.taskId} itemIsloading={loading} />
              </div>
              <div className="item-answer-info">
                {data.consultationDenied ? (
                  <RevealedReply
                    text={String(data.uiState.children?.[0]?.properties?.text ?? '')}
                    startedAt={data.replyRevealStartedAt}
                  />
                ) : (
                  <AnswerFooterScope {...footer}>
                    <A2AStateUI
                      state={uiState}
                      taskState={taskState}
                      connectionState={connection}
                      events={events}
                      _questionInfo={questionInfo}
                      _isResubscribe={view.resubscribed}
                      _isShareFlag={readOnly || data.isAdded}
                      _chatMode={data.chatMode}
                      _referenceTaskState={view.referenceTaskState}
                    />
                  </AnswerFooterScope>
                )}
                {errorText && <p className="error-text">{errorText}</p>}
              </div>
            </div>
            <div className="skill-survey-external-slot" data-task-id={data.taskId} />
          </>
        )}
        {/* Where the text has stopped: a reader may be screens away from its beginning. */}
        {hasNotice && <ConnectionNotice view={view} onReconnect={stream.reconnectNow} />}
      </ChatQARow>
    </ResourceRepoProvider>
  );
});

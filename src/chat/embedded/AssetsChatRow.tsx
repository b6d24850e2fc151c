/*
 * Draws one round of a conversation: the question, then the answer as a component tree, or a
 * status line while there is nothing to draw. Structured state and plain text both end up in
 * A2AStateUI, because plain text is first wrapped into a small tree. The row is memoized, so it
 * redraws for new prop values only; a changed item has to arrive as a new object, and the events
 * object should keep its identity between renders.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { questionWords } from '~/chat/engine/conversation/questionWords';
import type { AnswerEvents } from '~/chat/engine/item/useAnswerEvents';
import { hasAnswerContent } from '~/chat/engine/protocol/UIState';
import { AnswerAvatar } from '~/chat/render/text/AnswerAvatar';
import { ChatQARow } from '~/chat/render/text/ChatQARow';
import { A2AStateUI } from '~/chat/render/tree/A2AStateUI';
import { ResetQuestion } from '~/chat/render/tree/parts/ResetQuestion';
import type { AssetsChatItem } from './conversation/AssetsChatItem';
import './AssetsChatRow.css';

interface AssetsChatRowProps {
  item: AssetsChatItem;
  position: number;
  isLast: boolean;
  events: Partial<AnswerEvents>;
}

/** A tree made of an answer's text alone. */
const treeOf = (text: string) => ({
  componentName: 'Root',
  children: [{ id: 'answer', componentName: 'A2A.Markdown', properties: { text, type: 'final' } }],
});

/** A question in the user's own words, with the expert's answer as it grows. */
export const AssetsChatRow = memo(function AssetsChatRow({
  item,
  position,
  isLast,
  events,
}: AssetsChatRowProps) {
  const { t } = useTranslation();
  // Items without words get them derived from the sent question, which may carry more than the
  // user typed.
  const { question, words = questionWords(question), taskId, streaming, error, uiState, answer } = item;
  // A state on the item wins. Otherwise streaming is tested before error: with taskState '' and
  // both flags set the row is 'working', and once streaming ends it is 'failed'.
  const taskState = item.taskState || (streaming ? 'working' : error ? 'failed' : 'completed');
  // Structured content takes precedence over the gathered text. With neither, null selects the
  // status line, where a failed round offers a retry only if it is the last.
  const tree = hasAnswerContent(uiState) ? uiState : answer ? treeOf(answer) : null;
  const emptyText = streaming ? t('assetsLoading') : error ? t('assetsError') : t('assetsEmpty');
  return (
    <ChatQARow
      question={words}
      taskId={taskId}
      index={position}
      itemIsloading={streaming}
      selectedSkills={item.selectedSkills}
      chatItemCls="chat-list-item"
    >
      <div className="chat-list-item-answer">
        <h3 className="orvex-unseen">{t('chat.answer')}</h3>
        <AnswerAvatar />
        <div className="item-answer-info">
          {tree ? (
            <A2AStateUI
              state={tree}
              taskState={taskState}
              events={events}
              _chatMode={FLOW_TYPE_MAP.AGENT}
              _questionInfo={{
                question: words,
                questionIndexID: String(position),
                taskId,
                itemContextId: item.contextId,
                chatMode: FLOW_TYPE_MAP.AGENT,
                isLastQuestion: isLast,
                selectedSkillIds: item.selectedSkillIds,
              }}
            />
          ) : (
            <>
              <p className="assets-chat-row__status">{emptyText}</p>
              {error && isLast && <ResetQuestion onReset={events['A2A.ResetQuestion']?.onReset} />}
            </>
          )}
        </div>
      </div>
      <div className="skill-survey-external-slot" data-task-id={taskId} />
    </ChatQARow>
  );
});

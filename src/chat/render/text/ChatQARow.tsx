import { type ComponentProps, memo, type ReactNode, type Ref } from 'react';
import { QuestionBlock } from '~/chat/render/tree/question/QuestionBlock';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './ChatQARow.css';

/** The client whose conversation an advisor reads. */
export interface ClientIdentity {
  name: string;
  avatarUrl?: string;
}

interface ChatQARowProps extends ComponentProps<typeof QuestionBlock> {
  clientIdentity?: ClientIdentity | null;
  /** Classes of the row. */
  chatItemCls?: string;
  renderDomRef?: Ref<HTMLDivElement>;
  isLastQA?: boolean;
  /** Height of the list in pixels. */
  viewHight?: number | null;
  hasAnswerContent?: boolean;
  /** Who answers. */
  orvexIcon?: ReactNode;
  answerContent?: ReactNode;
  /** In place of the picture and the answer. */
  children?: ReactNode;
}

/** The answer below it changes twenty times a second. */
const Question = memo(QuestionBlock);

/** One question with its answer. Other features find the row by its task. */
export const ChatQARow = memo(function ChatQARow({
  clientIdentity,
  chatItemCls,
  renderDomRef,
  isLastQA = false,
  viewHight,
  hasAnswerContent = false,
  orvexIcon,
  answerContent,
  children,
  ...question
}: ChatQARowProps) {
  // The newest answer grows into a whole screen, so that the list doesn't jump with every line.
  const isGrowing = isLastQA && question.itemIsloading && hasAnswerContent;
  return (
    <div
      ref={renderDomRef}
      className={chatItemCls}
      data-task-id={question.taskId}
      style={{ minHeight: (isGrowing && viewHight) || undefined }}
    >
      {clientIdentity ? (
        <div className="client-conversation-question-row">
          <AvatarImage
            key={clientIdentity.avatarUrl || clientIdentity.name}
            className="client-conversation-question-row__avatar"
            src={clientIdentity.avatarUrl}
            name={clientIdentity.name}
            isOutside
          />
          <Question {...question} />
        </div>
      ) : (
        <Question {...question} />
      )}
      {children ?? (
        <div className="chat-list-item-answer">
          {orvexIcon}
          <div className="item-answer-info">{answerContent}</div>
        </div>
      )}
    </div>
  );
});

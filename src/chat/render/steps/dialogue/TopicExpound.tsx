/*
 * Shows a proposed research, its title and plan, with a button that starts it. As long as the
 * arguments of the call hold neither, a shimmering line says that the plan is being written.
 */
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import { Button } from '~/ui/controls/Button';
import { stringOf } from '../readJson';
import { StepText } from '../StepText';
import type { ToolCallProps } from '../toolCall/ToolCallProps';
import './TopicExpound.css';
import './dialogue.css';

/** The research that the agent proposes. It begins when the user agrees; older plans are past. */
export function TopicExpound({ args, onTopicExpoundExecute, _questionInfo }: ToolCallProps) {
  const { t } = useTranslation();
  const title = stringOf(args?.title);
  const plan = stringOf(args?.expound);
  // One of the two is enough to leave the waiting line: with only a title, the title is shown and
  // the block for the plan is left out.
  if (!title && !plan) {
    return (
      <div className="TopicExpound TopicExpound--generating">
        <div className="topic-expound__generating text-shimmer">{t('generating_research_plan')}</div>
      </div>
    );
  }
  // Only an explicit false in isLastQuestion hides the button; undefined counts as the last
  // question. The handler is called through a function of its own, so the click event doesn't
  // reach it as an argument.
  return (
    <div className="TopicExpound">
      {title && <div className="topic-expound__title">{title}</div>}
      {plan && (
        <div className="topic-expound__content">
          <StepText text={plan} _questionInfo={_questionInfo} />
        </div>
      )}
      {onTopicExpoundExecute && _questionInfo.isLastQuestion !== false && (
        <div className="topic-expound__footer">
          <Button
            kind="filled"
            className="topic-expound__btn topic-expound__btn--primary"
            onClick={() => onTopicExpoundExecute()}
          >
            <Icon name="play" />
            {t('execute_now')}
          </Button>
        </div>
      )}
    </div>
  );
}

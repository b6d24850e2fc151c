import { useTranslation } from 'react-i18next';
import type { ClarifyTask } from '../clarify/ClarifyTask';
import type { Clarifications } from '../clarify/useClarifications';
import './ChatMessage.css';
import { ClarifyPart } from './ClarifyPart';

interface OpenQuestionsProps {
  clarifications: Clarifications;
  /** The request that the user is answering. */
  activeTask?: ClarifyTask;
}

/** What experts still want to know where the message that asks isn't among those on the screen. */
export function OpenQuestions({ clarifications, activeTask }: OpenQuestionsProps) {
  const { t } = useTranslation();
  const { tasks, completed, messages } = clarifications;
  const apart = tasks.filter(
    ({ inputId, messageId }) => !completed[inputId] && !messages.some(({ id }) => id === messageId),
  );
  return apart.map((task) => (
    <article key={task.inputId} className="orvex-work-message orvex-work-clarify-orphan">
      <strong>
        {task === activeTask
          ? task.recipient || t('work.expert')
          : task.taskTitle || task.questions[0]?.question}
      </strong>
      <ClarifyPart task={task} clarifications={clarifications} isActive={task === activeTask} />
    </article>
  ));
}

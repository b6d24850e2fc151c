import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { ClarifyCard } from '../clarify/ClarifyCard';
import type { ClarifyReply, ClarifyTask } from '../clarify/ClarifyTask';
import type { Clarifications } from '../clarify/useClarifications';
import './ClarifyPart.css';

const ClarifyAnswers = ({ reply }: { reply: ClarifyReply }) => (
  <ul className="orvex-work-clarify-answers">
    {reply.answers.map(({ question, answer }, index) => (
      <li key={index}>
        {question}：<strong>{answer}</strong>
      </li>
    ))}
  </ul>
);

interface ClarifyReplyPartProps {
  reply: ClarifyReply;
  /** Leads to what was asked, where that is in the list. */
  onLocate?: () => void;
}

/** What somebody has answered. */
export function ClarifyReplyPart({ reply, onLocate }: ClarifyReplyPartProps) {
  const { t } = useTranslation();
  return (
    <>
      <ClarifyAnswers reply={reply} />
      {onLocate && (
        <Button isSmall onClick={onLocate}>
          {t('work.locateReferencedMessage')}
        </Button>
      )}
    </>
  );
}

interface ClarifyPartProps {
  task: ClarifyTask;
  clarifications: Clarifications;
  isActive: boolean;
}

/** What an expert asks: to be answered now, later, or answered already. */
export function ClarifyPart({ task, clarifications, isActive }: ClarifyPartProps) {
  const { t } = useTranslation();
  const { inputId } = task;
  const { session, completed, replies, focus, dismiss, setDraft, submit } = clarifications;
  if (completed[inputId]) {
    return (
      <div className="orvex-work-clarify-done">
        {t('work.clarifyAnswered')}
        {replies[inputId] && <ClarifyAnswers reply={replies[inputId]} />}
      </div>
    );
  }
  if (!isActive) {
    return (
      <Button isSmall onClick={() => focus(inputId)}>
        {t('work.supplement')}
      </Button>
    );
  }
  return (
    <ClarifyCard
      task={task}
      draft={session.drafts[inputId]}
      busy={session.operations[inputId]?.busy}
      error={session.errors[inputId]}
      focusKey={session.requested === inputId ? session.focusKey : 0}
      onDraftChange={(draft) => setDraft(inputId, draft)}
      onSubmit={(answers, otherSelected) => void submit(task, answers, otherSelected)}
      onDismiss={() => dismiss(inputId)}
    />
  );
}

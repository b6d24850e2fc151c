import { useTranslation } from 'react-i18next';
import { isAnswerAwaited, type QAItem } from '~/chat/engine/conversation/QAItem';
import type { StreamView } from '~/chat/engine/stream/Question';
import { useGuardedSend } from '~/chat/engine/item/useGuardedSend';
import './ChatListItem.css';

interface MissingAnswerProps {
  item: QAItem;
  view: StreamView;
  readOnly: boolean;
  /** Sends this very question once more. */
  onAskAgain: () => void;
  /** Asks the same as a new question. */
  onAskAnew?: () => void;
}

/** A question that failed before anything came, with the way to ask it again. A stopped one needs no words. */
export function MissingAnswer({ item, view, readOnly, onAskAgain, onAskAnew }: MissingAnswerProps) {
  const { t } = useTranslation();
  const guardedSend = useGuardedSend(item, readOnly);
  const { taskState, stopRequested } = view;
  const isExplained = isAnswerAwaited(view) || stopRequested || taskState.startsWith('cancel');
  if (readOnly || isExplained || item.consultationDenied) return null;
  // A task that has failed stays failed: only a new one can answer.
  const askAgain = taskState ? onAskAnew : () => void guardedSend(onAskAgain);
  return (
    <div className="error-text" role="alert">
      <span>{view.errorText || t('err401')}</span>
      <button type="button" className="ask-again" onClick={askAgain}>
        {t('AskAgain')}
      </button>
    </div>
  );
}

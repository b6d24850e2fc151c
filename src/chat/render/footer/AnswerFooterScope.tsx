import { useCallback, useMemo, useState, type ReactNode } from 'react';
import { AnswerSpeechButton } from './AnswerSpeechButton';
import { AnswerFooterContext } from '~/chat/engine/item/answerContexts';
import type { TaskState } from '~/chat/engine/protocol/StreamEvent';
import type { UIState } from '~/chat/engine/protocol/UIState';

interface AnswerFooterScopeProps {
  answerIndex: string;
  taskState: TaskState | '';
  uiState: UIState;
  children?: ReactNode;
}

/** An answer may hold several footers; one at a time offers to read it aloud. */
export function AnswerFooterScope({ answerIndex, taskState, uiState, children }: AnswerFooterScopeProps) {
  const [activeFooter, setActiveFooter] = useState<string | null>(null);
  const registerFooter = useCallback((id: string) => {
    setActiveFooter(id);
    return () => setActiveFooter((active) => (active === id ? null : active));
  }, []);
  const value = useMemo(
    () => ({ answerIndex, taskState, uiState, registerFooter, activeFooter }),
    [answerIndex, taskState, uiState, registerFooter, activeFooter],
  );
  return (
    <AnswerFooterContext value={value}>
      {children}
      <AnswerSpeechButton fallback />
    </AnswerFooterContext>
  );
}

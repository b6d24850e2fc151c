import { useMemo } from 'react';
import { useStore } from 'react-redux';
import { buildQuestionTypes } from '~/app/base/conversation/buildQuestionTypes';
import { QUESTION_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { translate } from '~/i18n/translate';
import type { A2AState } from '../store/A2AState';
import { a2aActions } from '../store/a2aSlice';
import type { ConversationState, ConversationStore } from '../store/ConversationStore';
import type { QAItem } from '../conversation/QAItem';
import { useGuardedSend } from './useGuardedSend';

/** What the components of an answer can ask for, by component name. */
export interface AnswerEvents {
  'A2A.ToolCall': {
    onTopicExpoundExecute: () => void;
    onTopicExpoundModify: (plan: { action?: string; title?: string }) => void;
  };
  'A2A.ResetQuestion': { isLoading: boolean; onReset: () => void };
  /** Absent from answers that are only read. */
  'A2A.RecommendQuestions'?: { onQuestion: (question: string) => void };
  'A2A.StrategyBackTestOpt': { onQuestion: (request: Partial<QAItem> & { question: string }) => void };
}

/** Follow-ups go to the expert that gave the answer. */
function expertOf(item: QAItem, state: A2AState): Partial<QAItem> {
  const activeSubAgent = item.activeSubAgent?.trim() || state.activeSubAgent?.trim();
  if (!activeSubAgent) return {};
  const selectedExpertMeta = item.selectedExpertMeta ?? state.qaContextInfo.expertMeta ?? null;
  return { activeSubAgent, selectedExpertMeta };
}

const skillsOf = ({ selectedSkillIds, selectedSkillMetas }: QAItem) => ({
  selectedSkillIds,
  selectedSkillMetas,
});

export function useAnswerEvents(item: QAItem, readOnly: boolean, isLoading: boolean): AnswerEvents {
  const store: ConversationStore = useStore<ConversationState>();
  const guardedSend = useGuardedSend(item, readOnly);
  return useMemo(() => {
    const read = () => store.getState().a2a;
    const send = (question: Partial<QAItem>) =>
      void guardedSend(() =>
        store.dispatch(
          a2aActions.appendQAItem({
            loading: true,
            chatMode: item.chatMode,
            ...expertOf(item, read()),
            questionType: QUESTION_TYPE_MAP.FOLLOW_UP_QUESTION,
            ...question,
          }),
        ),
      );
    const sendWhenIdle = (question: Partial<QAItem>) => {
      if (!isLoading && !read().chatLoading) send(question);
    };
    return {
      'A2A.ToolCall': {
        onTopicExpoundExecute: () =>
          sendWhenIdle({
            question: translate('execute_now'),
            messageType: 'approve_plan',
            ...skillsOf(item),
          }),
        onTopicExpoundModify: ({ action, title = '' }) => {
          // The agent knows a changed plan by this text.
          if (action === 'submit') {
            const question = `已修改研究计划：${title}`;
            sendWhenIdle({ question, messageType: 'approve_plan', ...skillsOf(item) });
          }
        },
      },
      'A2A.ResetQuestion': {
        isLoading,
        onReset: () => {
          const { question, fileIds, file, files = [] } = item;
          const questionType = buildQuestionTypes({ fileIds });
          send({ retry: true, question, fileIds, file, files, questionType, ...skillsOf(item) });
        },
      },
      ...(!readOnly && {
        'A2A.RecommendQuestions': { onQuestion: (question: string) => send({ question }) },
      }),
      'A2A.StrategyBackTestOpt': { onQuestion: sendWhenIdle },
    };
  }, [store, guardedSend, item, readOnly, isLoading]);
}

import { useMemo } from 'react';
import { useStore } from 'react-redux';
import { buildQuestionTypes } from '~/app/base/conversation/buildQuestionTypes';
import { QUESTION_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { translate } from '~/i18n/translate';
import type { A2AState } from '../store/A2AState';
import { a2aActions } from '../store/a2aSlice';
import type { ConversationState, ConversationStore } from '../store/ConversationStore';
import type { QAItem, SelectedSkill } from '../conversation/QAItem';
import { useGuardedSend } from './useGuardedSend';

/** What one can do with the skills that an answer names. */
export interface SkillTaps {
  /** Asks for what the agent thinks that the skill could do. */
  onSkillTask: (skill: SelectedSkill, task: string) => void;
  /** Begins a conversation with a skill that the agent has just made. */
  onNewSkill: (skill: SelectedSkill) => void;
}

/** What the components of an answer can ask for, by component name. Where answers are only read, they can't ask. */
export interface AnswerEvents {
  'A2A.ToolCall': SkillTaps & {
    /** Where a chat keeps its questions to itself; else the store tells. */
    isChatBusy?: boolean;
    onTopicExpoundExecute: () => void;
    onTopicExpoundModify: (plan: { action?: string; title?: string }) => void;
  };
  /** Given also where answers are only read: a broken one says so. */
  'A2A.ResetQuestion': { isLoading: boolean; onReset?: () => void };
  'A2A.RecommendQuestions': { onQuestion: (question: string) => void };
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

interface AnswerEventsOptions {
  readOnly: boolean;
  isLoading: boolean;
  skillTaps: SkillTaps;
}

export function useAnswerEvents(
  item: QAItem,
  { readOnly, isLoading, skillTaps }: AnswerEventsOptions,
): Partial<AnswerEvents> {
  const store: ConversationStore = useStore<ConversationState>();
  const guardedSend = useGuardedSend(item, readOnly);
  return useMemo(() => {
    if (readOnly) return { 'A2A.ResetQuestion': { isLoading } };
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
        ...skillTaps,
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
      'A2A.RecommendQuestions': { onQuestion: (question) => send({ question }) },
      'A2A.StrategyBackTestOpt': { onQuestion: sendWhenIdle },
    };
  }, [store, guardedSend, item, readOnly, isLoading, skillTaps]);
}

import { useEffect, useMemo } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
import { translate } from '~/i18n/translate';
import { readClarifyInput } from '../../data/records/messageRecords';
import type {
  GroupChatMessage,
  PendingAction,
  ProjectLedger,
  WorkSocketEvent,
} from '../../data/records/WorkRecords';
import { workApi } from '../../data/requests/workApi';
import { assertWorkIdentity, currentWorkIdentity } from '../../data/requests/workIdentity';
import {
  projectScopeKey,
  readScope,
  setScopeValue,
  useScopedState,
  useWorkScope,
} from '../../data/scope/workScope';
import { errorText } from '../../frame/errorText';
import { chosenAnswerText, type ClarifyDraft } from './clarifyAnswers';
import { type ClarifySession, emptySession, takeEvent } from './ClarifySession';
import { type ClarifyQuestion, type ClarifyTask, mergeClarifyTasks, tasksOfChat } from './ClarifyTask';

interface ClarificationSources {
  projectId: string;
  chatId: string;
  messages: readonly GroupChatMessage[];
  pending: readonly PendingAction[];
  ledger: ProjectLedger | null;
  refresh: () => unknown;
}

/** Each with its place in `known`; what the lists don't have yet stands behind them. */
function overlay<Item extends { id?: string; status?: string }>(
  known: readonly Item[],
  news: Record<string, Item>,
): readonly Item[] {
  if (!Object.keys(news).length) return known;
  const ids = new Set(known.map(({ id }) => id));
  return [
    ...known.map((item) => {
      const fresh = news[item.id ?? ''];
      if (!fresh) return item;
      return { ...item, ...fresh, ...(item.status === 'complete' && { status: 'complete' }) };
    }),
    ...Object.values(news).filter(({ id }) => !ids.has(id)),
  ];
}

const isValid = ({ type, options, allowCustom }: ClarifyQuestion, answers: readonly string[] = []) =>
  answers.length > 0 &&
  answers.every(
    (answer) =>
      answer.trim() && (allowCustom || type === 'textarea' || options.some(({ value }) => value === answer)),
  ) &&
  (type === 'select' || answers.length === 1);

/** What the experts of a chat ask, and the user's answers. */
export function useClarifications({
  projectId,
  chatId,
  messages,
  pending,
  ledger,
  refresh,
}: ClarificationSources) {
  const scope = useWorkScope();
  const key = projectScopeKey(projectId, `clarify:chat:${chatId}`);
  const [session] = useScopedState<ClarifySession>(key, emptySession);
  /** On what stands there now: several changes may fall into one drawing. */
  const change = (next: (session: ClarifySession) => ClarifySession) => {
    const before = readScope<ClarifySession>(scope, key) ?? emptySession;
    const after = next(before);
    if (after !== before) setScopeValue(scope, key, after);
  };

  const { eventMessages, eventTasks } = session;
  const shown = useMemo(() => overlay(messages, eventMessages), [messages, eventMessages]);
  const listed = useMemo(() => tasksOfChat(ledger ?? {}, chatId), [ledger, chatId]);
  const merged = useMemo(
    () => mergeClarifyTasks({ chatId, messages: shown, pending, tasks: overlay(listed, eventTasks) }),
    [chatId, shown, pending, listed, eventTasks],
  );
  const completed = { ...merged.completed, ...session.completed };
  const replies = { ...merged.replies, ...session.replies };
  const open = merged.tasks.filter(({ inputId }) => !completed[inputId] && !session.dismissed[inputId]);
  const activeTask = open.find(({ inputId }) => inputId === session.requested) ?? open.at(0);

  useEffect(() => {
    // The ledger has caught up with what the line told.
    const isKnown = ([id, task]: [string, object & { status?: string }]) => {
      const own = listed.find((one) => one.id === id);
      return (
        own?.status === task.status && readClarifyInput(own ?? {}).inputId === readClarifyInput(task).inputId
      );
    };
    const before = readScope<ClarifySession>(scope, key);
    const rest = Object.entries(before?.eventTasks ?? {}).filter((entry) => !isKnown(entry));
    if (before && rest.length < Object.keys(before.eventTasks).length)
      setScopeValue(scope, key, { ...before, eventTasks: Object.fromEntries(rest) });
  }, [listed, scope, key]);

  async function submit(task: ClarifyTask, answers: string[][], otherSelected: boolean[]): Promise<void> {
    const { inputId, questions, taskTitle, recipient } = task;
    if (!chatId || !questions.every((question, index) => isValid(question, answers[index]))) return;
    const identity = currentWorkIdentity();
    const now = readScope<ClarifySession>(scope, key) ?? emptySession;
    const last = now.operations[inputId];
    if (last?.busy || completed[inputId]) return;
    const fingerprint = JSON.stringify([answers, { otherSelected }]);
    const isRepeat = last?.fingerprint === fingerprint;
    const payload = isRepeat
      ? last.payload
      : {
          inputId,
          taskTitle,
          answeredAt: Date.now(),
          answers: questions.map((question, index) => ({
            questionId: question.questionId,
            question: question.question,
            answer: chosenAnswerText(question, answers[index], !!otherSelected[index]),
          })),
        };
    const operation = {
      fingerprint,
      busy: true,
      payload,
      clientMsgId: isRepeat ? last.clientMsgId : `clarify-${newId()}`,
    };
    const note = (values: Partial<ClarifySession>, error = '', busy = true) =>
      change((one) => ({
        ...one,
        ...values,
        errors: { ...one.errors, [inputId]: error },
        operations: { ...one.operations, [inputId]: { ...operation, busy } },
      }));
    note({});
    try {
      const reply = await workApi.send(chatId, {
        text: translate('work.clarifyReply', { recipient: recipient || translate('work.expert') }),
        kind: 'clarify_reply',
        contentJson: { kind: 'clarify_reply', clarify: payload },
        clientMsgId: operation.clientMsgId,
      });
      assertWorkIdentity(identity);
      if (reply === false) throw new Error(translate('work.clarifySendFailed'));
      const { completed: done, replies: known } = readScope<ClarifySession>(scope, key) ?? emptySession;
      note({ completed: { ...done, [inputId]: true }, replies: { ...known, [inputId]: payload } }, '', false);
      refresh();
    } catch (error) {
      if (!identity.signal.aborted) note({}, errorText(error, translate('work.clarifySendFailed')), false);
    }
  }

  return {
    messages: shown,
    tasks: merged.tasks,
    activeTask,
    completed,
    replies,
    session,
    focus: (inputId: string) =>
      change((one) => ({
        ...one,
        dismissed: { ...one.dismissed, [inputId]: false },
        requested: inputId,
        focusKey: one.focusKey + 1,
      })),
    dismiss: (inputId: string) =>
      change((one) => ({ ...one, dismissed: { ...one.dismissed, [inputId]: true }, requested: null })),
    setDraft: (inputId: string, draft: ClarifyDraft) =>
      change((one) => ({ ...one, drafts: { ...one.drafts, [inputId]: draft } })),
    submit,
    onEvent: (event: WorkSocketEvent) =>
      change((one) => takeEvent(one, event, { chatId, messages, tasks: listed })),
  };
}

export type Clarifications = ReturnType<typeof useClarifications>;

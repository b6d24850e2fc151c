import { newId } from '~/app/base/records/dataHelpers';
import { isRecord, recordsOf } from '~/app/base/records/read';
import type { ContextTaskRef } from '~/chat/engine/store/A2AState';
import { taskCompletedAt } from '~/chat/engine/protocol/answerTime';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import type { A2ATask, MessagePart } from '~/chat/engine/protocol/StreamEvent';
import { soundTree, type UIState } from '~/chat/engine/protocol/UIState';
import { normalizeHistoryFiles } from './normalizeHistoryFiles';
import { normalizeUIState } from './normalizeUIState';

const partOf = (parts: MessagePart[] | undefined, kind: MessagePart['kind']) =>
  recordsOf(parts).find((part) => part.kind === kind);

const storedTree = (tree: unknown): UIState => (isRecord(tree) ? soundTree<UIState>(tree) : {});

/** Some services write null for what is absent. */
const readSentWith = (data: unknown): Partial<QAItem> & { originalChatMode?: string } =>
  Object.fromEntries(Object.entries(normalizeHistoryFiles(data)).filter(([, value]) => value !== null));

interface SnapshotPlace {
  /** How the service lists the task. */
  entry: ContextTaskRef;
  contextId?: string;
  /** Work agents keep their files in a repository of their own. */
  workAgent?: boolean;
}

/** The questions of one task with their answers, as they go into the conversation's list. */
export function taskSnapshotToQAItems(
  task: A2ATask,
  { entry, contextId = '', workAgent = false }: SnapshotPlace,
): Omit<QAItem, 'questionIndex'>[] {
  const questions = recordsOf(task.history).filter(({ role }) => role === 'user');
  const answers = recordsOf(task.artifacts)
    .filter(({ name }) => name === 'UIState')
    .map(({ parts }) => partOf(parts, 'data')?.data?.__ui__);
  const conversation = task.contextId || contextId;
  const repoId = task.metadata?.repoId;

  return questions.map(({ parts }, position) => {
    const sentWith = readSentWith(partOf(parts, 'data')?.data);
    const text = partOf(parts, 'text')?.text ?? '';
    const question = sentWith.question ?? text;
    const isLast = position === questions.length - 1;
    // What came before the last question of a task has been answered, else there were no next one.
    const taskState = isLast ? (task.status?.state ?? '') : 'completed';
    return {
      dev: {},
      ...sentWith,
      // Some agents are told another mode than the one that the user asked in.
      chatMode: sentWith.originalChatMode ?? sentWith.chatMode,
      question,
      uiState: normalizeUIState(storedTree(answers[position]), question, {
        chatMode: sentWith.chatMode,
        taskState,
      }),
      taskState,
      completedAt: isLast ? taskCompletedAt(task.status) : undefined,
      chatId: conversation,
      itemContextId: conversation,
      ...(workAgent && { resourceRepoId: typeof repoId === 'string' ? repoId.trim() : '' }),
      index: sentWith.index ?? newId(),
      createTime: entry.createDate ?? '',
      taskId: entry.taskId,
      init: true,
      loading: false,
      isSaved: true,
    };
  });
}

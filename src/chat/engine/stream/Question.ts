import { createViewStore, type ViewStore } from '~/app/base/createViewStore';
import { a2aActions } from '../store/a2aSlice';
import { taskCompletedAt } from '../protocol/answerTime';
import type { ConversationStore } from '../store/ConversationStore';
import { isOffline } from './connectionEvents';
import type { ConnectionState, Delivery, QAItem } from '../conversation/QAItem';
import type { TaskState } from '../protocol/StreamEvent';
import { isTurnEnding } from '../protocol/taskStates';
import type { UIState } from '../protocol/UIState';

/** What the screen shows of a question's stream. */
export interface StreamView {
  uiState: UIState;
  taskState: TaskState | '';
  completedAt?: string;
  connection: ConnectionState;
  delivery?: Delivery;
  /** A run is in progress. */
  loading: boolean;
  offline: boolean;
  errorText: string;
  /** Automatic reconnections since the line, or the user, was last back. */
  reconnections: number;
  stopRequested: boolean;
  /** The answer was taken up again at least once. */
  resubscribed: boolean;
  referenceTaskState?: 'task';
}

/** One question while it is on the screen: its record in the store, and what its stream has brought since. */
export interface Question {
  readonly store: ConversationStore;
  readonly view: ViewStore<StreamView>;
  item: QAItem;
  /** Work agents keep their files in a repository of their own. */
  readonly workAgent: boolean;
  /** The task is filed under its conversation, or is being filed. */
  mapping?: Promise<unknown>;
}

function firstConnection({ init, cancelPending, taskState }: QAItem, readOnly: boolean): ConnectionState {
  if (readOnly || cancelPending || (init && !isTurnEnding(taskState))) return 'interrupted';
  return init ? 'idle' : 'connecting';
}

export function createQuestion(
  store: ConversationStore,
  item: QAItem,
  { readOnly, workAgent }: { readOnly: boolean; workAgent: boolean },
): Question {
  const { uiState, taskState, completedAt, delivery, cancelPending, isSaved } = item;
  const view = createViewStore<StreamView>({
    uiState: uiState ?? {},
    taskState,
    completedAt: taskCompletedAt({ state: taskState, timestamp: completedAt }),
    connection: firstConnection(item, readOnly),
    delivery,
    loading: false,
    offline: isOffline(),
    errorText: '',
    reconnections: 0,
    stopRequested: !!cancelPending,
    resubscribed: false,
  });
  return { store, view, item, workAgent, mapping: isSaved ? Promise.resolve() : undefined };
}

/** The agent may know the task: it is resumed, never asked anew. */
export const isHandedOver = ({ taskState, delivery }: StreamView): boolean => !!taskState || !!delivery;

export function writeBack({ store, item }: Question, change: Partial<QAItem>): void {
  store.dispatch(a2aActions.updateQAByIndex({ ...change, index: item.index }));
}

export function setDelivery(question: Question, delivery: Delivery | undefined): void {
  if (question.view.get().delivery === delivery) return;
  question.view.update({ delivery });
  writeBack(question, { delivery });
}

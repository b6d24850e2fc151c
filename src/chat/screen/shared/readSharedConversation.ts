import { newId } from '~/app/base/records/dataHelpers';
import { recordsOf } from '~/app/base/records/read';
import { ServiceError } from '~/app/net/callService';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { soundTree, type UIState } from '~/chat/engine/protocol/UIState';
import type { SharedQA } from '~/chat/engine/services/sampleConversation';
import { getSharedConversation } from '~/chat/engine/services/sharedConversation';
import { normalizeUIState } from '~/chat/stored/normalizeUIState';
import { fetchSharedTasks } from './fetchSharedTasks';

/** Rounds that are read at a time. */
export const AT_A_TIME = 5;

export interface SharedConversation {
  /** Of the conversation that the rounds come from. */
  contextId: string;
  /** All that was shared, in order. */
  taskIds: string[];
  /** The last of them. */
  rounds: QAItem[];
}

const storedRound = (record: SharedQA, position: number): QAItem => ({
  ...record,
  uiState: normalizeUIState(soundTree<UIState>(record.uiState), record.question, {}),
  index: newId(),
  questionIndex: position + 1,
  chatId: record.contextId,
  itemContextId: record.contextId,
  createTime: Date.now(),
  init: true,
  loading: false,
  isSaved: true,
});

export async function readSharedConversation(shareId: string): Promise<SharedConversation> {
  const { code, data } = await getSharedConversation({ shareId });
  if (code !== 200 || !data?.taskIds.length) throw new ServiceError(code ?? 'refused');
  const { qas, taskIds } = data;
  const stored = recordsOf(qas);
  const rounds = stored.length ? stored.map(storedRound) : await fetchSharedTasks(taskIds.slice(-AT_A_TIME));
  return { taskIds, rounds, contextId: rounds.find(({ chatId }) => chatId)?.chatId ?? '' };
}

import type { ContextTaskRef } from '~/chat/engine/store/A2AState';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { readStoredTasks } from './readStoredTasks';

/**
 * A few rounds of a conversation, as screens need them that show it in part. Each task carries its place in the whole
 * conversation. Null when any of them can't be read: a list with a gap would look complete.
 */
export async function loadA2AHistory(contextId: string, tasks: ContextTaskRef[]): Promise<QAItem[] | null> {
  if (!contextId || !tasks.length) return [];
  try {
    const client = appStore.getState().a2a.a2aClient ?? createAgentClient();
    return await readStoredTasks(tasks, { client, contextId }, tasks[0].index);
  } catch (error) {
    console.error('获取会话历史失败', error);
    return null;
  }
}

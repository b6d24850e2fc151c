/*
 * Loads the messages, ledger, pending items and members as four separate resources, and derives
 * from them the lookups that drawing needs. Names and faces follow the members, task statuses
 * follow the ledger, and each is worked out again only when its own source changes.
 */
import { useMemo } from 'react';
import type { WorkProject } from '../data/records/WorkRecords';
import { type AsyncResourceState, useAsyncResource } from '../data/requests/useAsyncResource';
import { workApi } from '../data/requests/workApi';
import { useFaces } from '../frame/useFaces';
import { tasksOfChat } from './clarify/ClarifyTask';

/**
 * What the service knows of a chat and of who works in it. `refresh` loads it anew, with the project around it, and
 * resolves with whether the messages have come.
 */
export function useChatRecords(
  projectId: string,
  chatId: string,
  projectResource?: AsyncResourceState<WorkProject>,
) {
  const latestPage = useAsyncResource(() => workApi.messages(chatId), [chatId]);
  const ledger = useAsyncResource(() => workApi.ledger(projectId, chatId), [projectId, chatId]);
  const pending = useAsyncResource(() => workApi.pending(projectId, chatId), [projectId, chatId]);
  const members = useAsyncResource(() => workApi.agents(projectId), [projectId]);
  const memberNames = useMemo(
    () =>
      new Map(
        (members.data ?? []).map(({ name = '', display_name }) => [name, display_name?.trim() || name]),
      ),
    [members.data],
  );
  const faces = useFaces(members.data);
  // Until the ledger has come, an empty one is read in its place.
  const todoStatuses = useMemo(
    () => new Map(tasksOfChat(ledger.data ?? {}, chatId).map(({ id = '', status = '' }) => [id, status])),
    [ledger.data, chatId],
  );
  const refresh = async () => {
    // All the requests start at once, but only the messages are waited for, so a slow ledger
    // doesn't hold up the caller. The members aren't loaded again here.
    const page = latestPage.refresh();
    void ledger.refresh();
    void pending.refresh();
    void projectResource?.refresh();
    return (await page) !== undefined;
  };
  return { latestPage, ledger, pending, members, memberNames, faces, todoStatuses, refresh };
}

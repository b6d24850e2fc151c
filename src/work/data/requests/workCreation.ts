import { createOnce } from '~/app/net/createOnce';
import { translate } from '~/i18n/translate';
import { idOfChat } from '../records/idOfChat';
import { timeOf } from '../records/timeOf';
import type { GroupChat, WorkProject } from '../records/WorkRecords';
import { workApi } from './workApi';

const latestCalled = <Item extends GroupChat | WorkProject>(name: string, items: readonly Item[] = []) =>
  items
    .filter((item) => item.name === name && item.status !== 'deleted')
    .sort((one, other) => timeOf(other.updated_at) - timeOf(one.updated_at))
    .at(0);

/** Resolves with the id. */
export const createProject = (name: string, agents: string[]): Promise<string | undefined> =>
  createOnce(
    ['project', name],
    async () => {
      const { id } = latestCalled(name, await workApi.projects()) ?? {};
      // One in which work has begun is another one.
      return id && !(await workApi.ledger(id)).group_chats?.length ? id : undefined;
    },
    async () => (await workApi.createProject({ name, agents })).id,
  );

/** Resolves with the id. */
export const createChat = (projectId: string, name: string): Promise<string> =>
  createOnce(
    ['chat', projectId, name],
    async () => {
      const { group_chats } = await workApi.ledger(projectId);
      const id = idOfChat(latestCalled(name, group_chats) ?? {});
      return id && !(await workApi.messages(id)).items?.length ? id : undefined;
    },
    async () => {
      const id = idOfChat((await workApi.createChat(projectId, name)) ?? {});
      if (!id) throw new Error(translate('work.chatCreateFailed'));
      return id;
    },
  );

import { idOfChat } from '../data/records/idOfChat';
import type { GroupChat, WorkProject } from '../data/records/WorkRecords';
import { workApi } from '../data/requests/workApi';

/** A row of the drawer that something can be done with. */
export interface DrawerItem {
  scope: 'project' | 'chat';
  id: string;
  projectId: string;
  name: string;
  /** Undefined where nothing can be pinned. */
  isPinned?: boolean;
  canRename: boolean;
  canDelete: boolean;
}

const rightsOf = ({ is_pinned, capabilities }: WorkProject | GroupChat) => ({
  isPinned: is_pinned,
  canRename: capabilities?.rename !== false,
  canDelete: capabilities?.delete !== false,
});

export const projectItem = (project: WorkProject): DrawerItem => ({
  scope: 'project',
  id: project.id ?? '',
  projectId: project.id ?? '',
  name: project.name ?? '',
  ...rightsOf(project),
});

export const chatItem = (projectId: string, chat: GroupChat): DrawerItem => ({
  scope: 'chat',
  id: idOfChat(chat),
  projectId,
  name: chat.name ?? '',
  ...rightsOf(chat),
});

export const renameItem = ({ scope, id }: DrawerItem, name: string): Promise<unknown> =>
  scope === 'chat' ? workApi.renameChat(id, name) : workApi.renameProject(id, name);

export const deleteItem = ({ scope, id }: DrawerItem): Promise<unknown> =>
  scope === 'chat' ? workApi.deleteChat(id) : workApi.deleteProject(id);

export function togglePin({ scope, id, isPinned }: DrawerItem): Promise<unknown> {
  if (scope === 'chat') return isPinned ? workApi.unpinChat(id) : workApi.pinChat(id);
  return isPinned ? workApi.unpinProject(id) : workApi.pinProject(id);
}

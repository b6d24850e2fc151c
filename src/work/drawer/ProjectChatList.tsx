import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { LoadState } from '~/ui/load/LoadState';
import { idOfChat } from '../data/records/idOfChat';
import type { GroupChat, NavigationPage, WorkProject } from '../data/records/WorkRecords';
import { usePagedWorkList } from '../data/requests/usePagedWorkList';
import { workApi } from '../data/requests/workApi';
import { WorkApiError } from '../data/requests/workRequest';
import { chatPath } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { MoreButton } from '../frame/MoreButton';
import { chatItem, type DrawerItem } from './DrawerItem';
import { DrawerRow } from './DrawerRow';

interface ProjectChatListProps {
  project: WorkProject;
  /** The service has no navigation: only its ledger knows the chats. */
  isFallback: boolean;
  isGone: (id: string) => boolean;
  onNavigate: (path: string) => void;
  onMenu: (item: DrawerItem, row: DOMRect) => void;
}

export function ProjectChatList({ project, isFallback, isGone, onNavigate, onMenu }: ProjectChatListProps) {
  const { t } = useTranslation();
  const { id = '', group_chats, group_chats_has_more, group_chats_next_cursor } = project;
  const firstPage = useMemo(
    () =>
      group_chats && {
        items: group_chats,
        has_more: group_chats_has_more,
        next_cursor: group_chats_next_cursor,
      },
    [group_chats, group_chats_has_more, group_chats_next_cursor],
  );
  const load = async (cursor: string): Promise<NavigationPage<GroupChat>> => {
    try {
      return await workApi.navigationChats(id, cursor);
    } catch (error) {
      if (!isFallback || cursor || !(error instanceof WorkApiError) || error.status !== 404) throw error;
      return { items: (await workApi.ledger(id)).group_chats ?? [], has_more: false, next_cursor: null };
    }
  };
  const list = usePagedWorkList(`navigation:chats:${id}`, load, firstPage);
  const chats = list.items.filter((chat) => !isGone(idOfChat(chat)));
  return (
    <div id={`work-drawer-tasks-${id}`} className="orvex-work-drawer-tasks">
      {chats.map((chat) => (
        <DrawerRow
          key={idOfChat(chat)}
          item={chatItem(id, chat)}
          unread={chat}
          className="orvex-work-drawer-task-link"
          onOpen={() => onNavigate(chatPath(id, idOfChat(chat)))}
          onMenu={onMenu}
        />
      ))}
      {!chats.length && (
        <LoadState
          isLine
          of={{
            status: list.loading ? 'loading' : list.error ? 'failed' : 'ready',
            retry: () => void list.refresh(),
          }}
          waiting={t('work.loading')}
          failed={`${errorText(list.error)} · ${t('work.retry')}`}
          empty={t('work.noProjectTasks')}
        />
      )}
      {list.data?.has_more && (
        <MoreButton
          label={t('work.loadMoreTasks')}
          isLoading={list.loadingMore}
          onClick={() => void list.loadMore()}
        />
      )}
    </div>
  );
}

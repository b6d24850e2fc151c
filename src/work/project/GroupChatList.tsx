import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { getAppLanguage } from '~/i18n/appLanguage';
import { StatusPanel } from '~/ui/StatusPanel';
import { hasUnread } from '../data/live/unreadCounts';
import { idOfChat } from '../data/records/idOfChat';
import { timeOf } from '../data/records/timeOf';
import type { GroupChat, ProjectMember } from '../data/records/WorkRecords';
import { useAsyncResource } from '../data/requests/useAsyncResource';
import { loadEverybody } from '../data/requests/loadEverybody';
import { MemberFaces } from '../frame/MemberFaces';
import { UnreadDot } from '../frame/UnreadDot';
import { ChatRowMenu } from './ChatRowMenu';
import { chatParticipants } from './chatParticipants';
import './GroupChatList.css';
import { shortTime } from './shortTime';

const FACES = 3;

function statusKey({ tasks = [] }: GroupChat): string {
  const has = (...statuses: (string | undefined)[]) => tasks.some(({ status }) => statuses.includes(status));
  if (has('failed')) return 'work.filter.failed';
  if (has('pending_review', 'awaiting_input')) return 'work.filter.pending';
  if (!tasks.length) return 'work.chatNotStarted';
  const isDone = tasks.every(({ status }) => status === 'completed' || status === 'accepted');
  return isDone ? 'work.chatCompleted' : 'work.filter.active';
}

function ChatRow({
  chat,
  known,
  onOpen,
}: {
  chat: GroupChat;
  known: readonly ProjectMember[];
  onOpen: () => void;
}) {
  const { t } = useTranslation();
  const id = idOfChat(chat);
  const name = chat.name || t('work.unnamedChat');
  const status = t(statusKey(chat));
  const people = chatParticipants(chat, known);
  const time = Math.max(
    timeOf(chat.updated_at),
    ...(chat.tasks ?? []).map(({ updated_at }) => timeOf(updated_at)),
  );
  const names = people.map((person) => person.name).join(getAppLanguage() === 'en-US' ? ', ' : '、');
  const dotId = `work-unread-detail-${id}`;
  const peopleId = `work-chat-people-${id}`;
  return (
    <button
      type="button"
      className="orvex-work-chat-row__main"
      aria-label={`${name} ${status}`}
      aria-describedby={`${hasUnread(chat) ? dotId : ''} ${peopleId}`}
      onClick={onOpen}
    >
      <span className="orvex-work-chat-row__head">
        <strong>{name}</strong>
        <UnreadDot id={dotId} count={chat.unread_count} hasUnread={chat.has_unread} />
      </span>
      <span className="orvex-work-chat-row__about">
        {status} ·{' '}
        <time dateTime={time ? new Date(time).toISOString() : undefined}>{shortTime(time || undefined)}</time>
      </span>
      {people.length > 0 && (
        <span id={peopleId} role="img" aria-label={t('work.participants', { names })}>
          <MemberFaces members={people} most={FACES} />
        </span>
      )}
    </button>
  );
}

interface GroupChatListProps {
  projectId: string;
  chats: readonly GroupChat[];
  projectAgents: readonly ProjectMember[];
  agentDetails: readonly ProjectMember[];
  onSelect: (chatId: string) => void;
  onRefresh: () => unknown;
}

/** The chats of a project. What is done here shows at once, before the list comes anew. */
export function GroupChatList({
  projectId,
  chats,
  projectAgents,
  agentDetails,
  onSelect,
  onRefresh,
}: GroupChatListProps) {
  const { t } = useTranslation();
  // Whoever has left the project still has a name and a face in its chats.
  const everybody = useAsyncResource(loadEverybody, []);
  const [deleted, setDeleted] = useState<readonly string[]>([]);
  /** They count until the list has another name than the one that was changed. */
  const [renamed, setRenamed] = useState<Record<string, { before?: string; name: string }>>({});
  const [menuOf, setMenuOf] = useState<GroupChat>();
  const known = [...projectAgents, ...agentDetails, ...(everybody.data ?? [])];
  const nameOf = (chat: GroupChat) => {
    const change = renamed[idOfChat(chat)];
    return change && change.before === chat.name ? change.name : chat.name;
  };
  const shown = chats
    .filter((chat) => chat.status !== 'deleted' && !deleted.includes(idOfChat(chat)))
    .map((chat) => ({ ...chat, name: nameOf(chat) }));
  return (
    <>
      {shown.map((chat) => (
        <div key={idOfChat(chat)} className="orvex-work-chat-row">
          <ChatRow chat={chat} known={known} onOpen={() => onSelect(idOfChat(chat))} />
          <IconButton
            icon="more"
            label={t('work.moreChatActionsNamed', { name: chat.name ?? '' })}
            title={t('work.moreChatActions')}
            aria-haspopup="dialog"
            aria-expanded={!!menuOf && idOfChat(menuOf) === idOfChat(chat)}
            onClick={() => setMenuOf(chat)}
          />
        </div>
      ))}
      {!shown.length && <StatusPanel title={t('work.noChats')} />}
      {menuOf && (
        <ChatRowMenu
          key={idOfChat(menuOf)}
          projectId={projectId}
          chat={menuOf}
          onOpen={() => onSelect(idOfChat(menuOf))}
          onRenamed={(name) => {
            const id = idOfChat(menuOf);
            const before = chats.find((chat) => idOfChat(chat) === id)?.name;
            setRenamed({ ...renamed, [id]: { before, name } });
            void onRefresh();
          }}
          onDeleted={() => {
            setDeleted([...deleted, idOfChat(menuOf)]);
            void onRefresh();
          }}
          onClose={() => setMenuOf(undefined)}
        />
      )}
    </>
  );
}

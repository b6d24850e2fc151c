import { type ComponentProps, memo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { A2AState } from '~/chat/engine/A2AState';
import { ChatListItem } from '~/chat/engine/ChatListItem';
import type { QAItem } from '~/chat/engine/QAItem';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { StatusPanel } from '~/ui/StatusPanel';
import './ChatList.css';
import { EndOfList } from './EndOfList';
import { PullDown } from './PullDown';
import { useListPlace } from './useListPlace';
import { useRestingRows } from './useRestingRows';
import { useRoundsInTurn } from './useRoundsInTurn';

type ItemProps = ComponentProps<typeof ChatListItem>;

interface ChatListProps extends Omit<ItemProps, 'data'> {
  data: QAItem[];
}

/** One round of the conversation; a failure in it leaves the others alone. */
function Round(props: ItemProps) {
  const { t } = useTranslation();
  return (
    <div className="chat-list-round">
      <ErrorCatcher
        fallback={(retry) => (
          <StatusPanel role="alert" title={t('Error')} actions={[{ label: t('Retry'), onClick: retry }]} />
        )}
      >
        <ChatListItem {...props} />
      </ErrorCatcher>
    </div>
  );
}

/** The questions of a conversation with their answers. */
export const ChatList = memo(function ChatList({ data, ...item }: ChatListProps) {
  const list = useRef<HTMLDivElement>(null);
  const container = item.chatListContainerRef;
  const isSharing = useSelector(({ a2a }: { a2a: A2AState }) => a2a.isShareFlag);
  const rounds = useRoundsInTurn(data, container, isSharing);
  useListPlace(container, list, rounds);
  useRestingRows(container, list, rounds);
  return (
    <div ref={list} className={`chat-list${item.clientIdentity ? ' chat-list--client-record' : ''}`}>
      <PullDown containerRef={container} />
      {rounds.map((one) => (
        <Round key={`${one.question}-${one.index}`} data={one} {...item} />
      ))}
      <EndOfList containerRef={container} />
    </div>
  );
});

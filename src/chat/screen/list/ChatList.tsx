import { type ComponentProps, memo, useCallback, useRef, useSyncExternalStore } from 'react';
import { ChatListItem } from './ChatListItem';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { neededRounds } from '~/chat/engine/item/neededRounds';
import { useRestingRows } from '~/chat/engine/item/useRestingRows';
import { LazyPart } from '~/ui/load/LazyPart';
import './ChatList.css';
import { EndOfList } from './EndOfList';
import { loadEarlierTasks } from './loadEarlierTasks';
import { PullDown } from './PullDown';
import { useListPlace } from './useListPlace';
import { useRoundsInTurn } from './useRoundsInTurn';

type ItemProps = ComponentProps<typeof ChatListItem>;

interface ChatListProps extends Omit<ItemProps, 'data'> {
  data: QAItem[];
  /** Puts earlier rounds in front of the others; false when there were none. */
  loadEarlier?: () => Promise<boolean>;
  /** For somebody who doesn't know the conversation yet. */
  opensAtStart?: boolean;
}

/** Memoised whole: a long conversation grows in front round by round, and the others stay as they are. */
const Round = memo(function Round({ isEmpty, ...item }: ItemProps & { isEmpty: boolean }) {
  return (
    <div
      className="chat-list-round"
      data-index={item.data.index}
      data-task-id={item.data.taskId}
      data-empty={isEmpty || undefined}
    >
      {!isEmpty && (
        <LazyPart>
          <ChatListItem {...item} />
        </LazyPart>
      )}
    </div>
  );
});

/** The questions of a conversation with their answers. */
export const ChatList = memo(function ChatList({
  data,
  loadEarlier = loadEarlierTasks,
  opensAtStart,
  ...item
}: ChatListProps) {
  const list = useRef<HTMLDivElement>(null);
  const container = item.chatListContainerRef;
  const rounds = useRoundsInTurn(data, container, opensAtStart);
  useListPlace(container, list, rounds, opensAtStart);
  const needed = useSyncExternalStore(neededRounds.subscribe, () => neededRounds.get().taskIds);
  const mayEmpty = useCallback(({ init, taskId }: QAItem) => init && !needed.has(taskId), [needed]);
  const emptied = useRestingRows(container, list, 'chat-list-round', rounds, mayEmpty);
  return (
    <div ref={list} className={`chat-list${item.clientIdentity ? ' chat-list--client-record' : ''}`}>
      <PullDown containerRef={container} loadEarlier={loadEarlier} />
      {rounds.map((one) => (
        <Round key={`${one.question}-${one.index}`} data={one} isEmpty={emptied.has(one)} {...item} />
      ))}
      <EndOfList containerRef={container} />
    </div>
  );
});

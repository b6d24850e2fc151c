import { useMemo, useState } from 'react';
import type { GroupChatMessage } from '../../data/records/WorkRecords';

const LENGTH = 50;

type Block = [number: number, messages: GroupChatMessage[]];

/** A long chat in blocks, which rest out of sight. Each keeps its messages, whatever comes before and behind them. */
export function useMessageBlocks(messages: readonly GroupChatMessage[]): Block[] {
  const [origin, setOrigin] = useState<string>();
  const found = messages.findIndex(({ id }) => id === origin);
  if (found < 0 && messages.length) setOrigin(messages[0].id);
  return useMemo(() => {
    const blocks = new Map<number, GroupChatMessage[]>();
    messages.forEach((message, index) => {
      const number = Math.floor((index - found) / LENGTH);
      const block = blocks.get(number);
      if (block) block.push(message);
      else blocks.set(number, [message]);
    });
    return [...blocks];
  }, [messages, found]);
}

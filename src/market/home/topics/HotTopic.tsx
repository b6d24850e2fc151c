import { memo, useCallback } from 'react';
import type { HotEvent } from '~/market/data/api/hotTopics';
import { pressProps } from '~/ui/touch/pressProps';
import './HotTopicsList.css';
import type { ChatStockPayload, ChipActions } from './RelatedChip';
import { RelatedChips } from './RelatedChips';
import type { QuoteMap } from './relatedChipData';

interface HotTopicProps extends Omit<ChipActions, 'onAddToChat'> {
  topic: HotEvent;
  /** 0 for the first one. */
  place: number;
  quotes: QuoteMap;
  onOpenTopic: (topic: HotEvent) => void;
  onAddToChat: (stock: ChatStockPayload, topic: HotEvent) => void;
}

/** The first ones have a colour of their own. */
const RANKS = 3;

export const HotTopic = memo(function HotTopic({
  topic,
  place,
  quotes,
  onOpenTopic,
  onAddToChat,
  ...actions
}: HotTopicProps) {
  const open = () => onOpenTopic(topic);
  const addToChat = useCallback((stock: ChatStockPayload) => onAddToChat(stock, topic), [onAddToChat, topic]);
  const rank = place < RANKS ? place : 'default';
  return (
    <li className="orvex-assets-hot-topics__topic">
      <div className="orvex-assets-hot-topics__main" {...pressProps(open)}>
        <div className="orvex-assets-hot-topics__title">
          <span className={`orvex-assets-hot-topics__rank orvex-assets-hot-topics__rank--${rank}`}>
            {place + 1}
          </span>
          {topic.title}
        </div>
        {topic.summary && <p className="orvex-assets-hot-topics__summary">{topic.summary}</p>}
      </div>
      <RelatedChips item={topic} quoteMap={quotes} onTopicMore={open} onAddToChat={addToChat} {...actions} />
    </li>
  );
});

import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { HotEvent } from '~/market/data/api/hotTopics';
import { type ChipActions, RelatedChip } from './RelatedChip';
import { type QuoteMap, relatedIndexChips, type RelatedChipData, relatedStockChips } from './relatedChipData';
import './RelatedChips.css';

interface RelatedChipsProps extends ChipActions {
  item: HotEvent;
  quoteMap?: QuoteMap;
  /** For the securities that find no room here. */
  onTopicMore?: () => void;
}

const MOST_INDICES = 2;
const MOST_STOCKS = 3;

/** The securities that a topic is about, as many as fit below it. */
export function RelatedChips({ item, quoteMap, onTopicMore, ...actions }: RelatedChipsProps) {
  const { t } = useTranslation();
  const indices = relatedIndexChips(item, quoteMap);
  const stocks = relatedStockChips(item);
  if (!indices.length && !stocks.length) return null;
  const draw = (chip: RelatedChipData, position: number) => (
    <RelatedChip
      key={chip.zoltCode || position}
      chip={chip}
      quote={quoteMap?.get(chip.zoltCode)}
      {...actions}
    />
  );
  const rest = (chips: RelatedChipData[], most: number): ReactNode =>
    chips.length > most && (
      <button
        type="button"
        className="related-chip related-chip--more"
        aria-label={`+${chips.length - most} ${t('assetsHotTopicViewDetail')}`}
        onClick={onTopicMore}
      >
        +{chips.length - most}
      </button>
    );
  return (
    <div className="related-chips">
      {indices.slice(0, MOST_INDICES).map(draw)}
      {rest(indices, MOST_INDICES)}
      {stocks.length > 0 && (
        <span className={`related-chips__stock${indices.length > 0 ? ' is-second' : ''}`}>
          {draw(stocks[0], 0)}
        </span>
      )}
      {stocks.slice(1, MOST_STOCKS).map(draw)}
      {rest(stocks, MOST_STOCKS)}
    </div>
  );
}

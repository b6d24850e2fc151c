/*
 * Draws the strongest members of an index as a card of rows that can be pressed, in one of two
 * layouts. loadIndexTopMovers delivers the rows already sorted and cut to length, so the position
 * in the array serves as the rank. DataCard gets the state of the load and the texts for an empty
 * or failed one, and a press hands the member's code to the parent.
 */
import { useTranslation } from 'react-i18next';
import { DataCard } from '~/market/cards/registry/DataCard';
import type { indexMoversVariant } from '~/market/data/calendar/securityKind';
import { trendOfPercent } from '~/market/data/lists/listRows';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { useLoad } from '~/ui/load/useLoad';
import { useHasLargeText } from '~/ui/useTextScale';
import { cardStateOf } from '~/market/cards/frame/cardStateOf';
import './IndexTopMovers.css';
import { type IndexMover, loadIndexTopMovers } from './loadIndexTopMovers';

interface IndexTopMoversProps {
  zoltCode: string;
  variant?: ReturnType<typeof indexMoversVariant>;
  onSelect: (zoltCode: string) => void;
}

/**
 * Shows exactly as many decimals as asked for, grouped as the reader's locale does it: 1234.5 with
 * two gives 1,234.50 in American English. A missing value becomes NO_VALUE, while 0 is formatted
 * as a number.
 */
const digits = (value: number | undefined, count: number) =>
  value === undefined
    ? NO_VALUE
    : value.toLocaleString(undefined, { minimumFractionDigits: count, maximumFractionDigits: count });

const Change = ({ mover: { changePercent } }: { mover: IndexMover }) => (
  <TrendText trend={trendOfPercent(changePercent)}>{formatQuoteNumber(changePercent, 'percent')}</TrendText>
);

const Name = ({ mover: { name, zoltCode } }: { mover: IndexMover }) => (
  <span className="index-movers__name">
    {name || NO_VALUE}
    <small>{zoltCode || NO_VALUE}</small>
  </span>
);

/** The ten members that have risen most today; a theme's members with the reason why they belong to it. */
export function IndexTopMovers({ zoltCode, variant = 'ranked', onSelect }: IndexTopMoversProps) {
  const { t } = useTranslation();
  // The variant is not part of the key, because both layouts draw on the same rows.
  const movers = useLoad(zoltCode && `movers ${zoltCode}`, () => loadIndexTopMovers(zoltCode));
  const isLarge = useHasLargeText();
  const isRanked = variant === 'ranked';
  // Must keep the order of the cells in the rows below. The reason has no head of its own and
  // shares the first one, NameReason.
  const heads = isRanked ? ['Rank', 'Name', 'Change', 'Turnover'] : ['NameReason', 'LatestPrice', 'Change'];
  // The turnover is kept in units of 万 and shown in 亿, which is ten thousand times as much: 123456
  // becomes 12.35亿.
  return (
    <DataCard
      cardKey="index-top-movers"
      title={t('assetsStockIndexTopMoversTitle')}
      state={cardStateOf(movers)}
      texts={{ empty: 'assetsStockIndexTopMoversEmpty', error: 'assetsStockIndexTopMoversError' }}
    >
      <div className={`index-movers is-${variant} ${isLarge ? 'is-large' : ''}`}>
        <div className="index-movers__row index-movers__row--head">
          {heads.map((head) => (
            <span key={head}>{t(`assetsStockIndexTopMovers${head}`)}</span>
          ))}
        </div>
        {movers.data?.map((mover, index) => (
          <button
            key={mover.zoltCode}
            type="button"
            className="index-movers__row"
            onClick={() => onSelect(mover.zoltCode)}
          >
            {isRanked && <span>{index + 1}</span>}
            <Name mover={mover} />
            {!isRanked && <span>{digits(mover.latestPrice, 1)}</span>}
            <Change mover={mover} />
            {isRanked && (
              <span>
                {mover.turnoverWan === undefined ? NO_VALUE : `${digits(mover.turnoverWan / 10_000, 2)}亿`}
              </span>
            )}
            {!isRanked && <span className="index-movers__reason">{mover.inclusionReason || NO_VALUE}</span>}
          </button>
        ))}
      </div>
    </DataCard>
  );
}

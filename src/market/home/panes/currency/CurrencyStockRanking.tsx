/*
 * Shows a ranking of a sector's companies that the reader can reorder by tabs. The chosen tab sets
 * the order in which ten members are loaded, and live quotes are then laid over them for display.
 * The last column shows turnover or the day's change, depending on the tab. The members also go to
 * onOpen as the list around the opened company.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { securityMarketOf } from '~/market/data/calendar/securityKind';
import { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import { useReturnState } from '~/ui/useReturnState';
import type { Listed } from '../listed';
import { type PaneLook, PaneTwoDayLine } from '../PaneSparkline';
import { type RankLineProps, RankTable } from '../RankTable';
import { RankTabs } from '../RankTabs';
import { loadSectorMembers, memberQuote, type SectorMember } from '../sectorMembers';
import { useKeptData } from '../useKeptData';
import { useLiveIndexMap } from '../useLiveIndexMap';
import { CURRENCY_RANK_TABS, currencyPriceText } from './currencyLists';

const ROW_LOOK: PaneLook = {
  width: 60,
  height: 30,
  margin: 3,
  // Gives equal prices a span of one percent: 50 gives 0.5, and a price of 0 gives 1 instead of no
  // span.
  spanOfEqual: (price) => 0.01 * Math.abs(price) || 1,
  shade: 0.18,
  isFixed: true,
};

/**
 * One shared array, so that the memoized codes below don't change on each render while nothing has
 * loaded.
 */
const NO_MEMBERS: readonly SectorMember[] = [];

/**
 * Defined outside the component so that it stays the same function. A new one on each render would
 * defeat the memoized rows and mount every line afresh.
 */
const CurrencyLine = (line: RankLineProps) => (
  <PaneTwoDayLine {...line} market={securityMarketOf(undefined, line.code)} look={ROW_LOOK} />
);

interface CurrencyStockRankingProps {
  title: string;
  sector: string;
  active: boolean;
  /**
   * Gets the whole ranking along with the code, in the order shown.
   */
  onOpen: (code: string, list: readonly Listed[]) => void;
}

/** The ten companies of a country that move most with digital money. */
export function CurrencyStockRanking({ title, sector, active, onOpen }: CurrencyStockRankingProps) {
  const { t } = useTranslation();
  // The sector is part of the name, so each ranking remembers its own tab.
  const [rank, setRank] = useReturnState<(typeof CURRENCY_RANK_TABS)[number]['key']>(`rank ${sector}`, 'up');
  const order = CURRENCY_RANK_TABS.find(({ key }) => key === rank)?.order;
  // Both sector and tab are in the key, so a change of either loads a new list; it is false while
  // the pane is inactive. Turnover is asked for under every tab, not just its own.
  const found = useLoad(active && `${sector} ${rank}`, () =>
    loadSectorMembers({ sector, count: 10, order, withTurnover: true }),
  );
  const members = useKeptData(found) ?? NO_MEMBERS;
  // Live quotes are requested for just the members shown, and the array stays the same until the
  // members change.
  const codes = useMemo(() => members.map(({ code }) => code), [members]);
  const live = useLiveIndexMap(codes, active);
  const isByTurnover = rank === 'turnover';
  return (
    <Card>
      <SectionHeader title={title} />
      <RankTabs label={title} tabs={CURRENCY_RANK_TABS} chosen={rank} onChoose={setRank} />
      <RankTable
        heads={[
          t('stockHomeMarketCurrencyColName'),
          t('stockHomeMarketCurrencyColChart'),
          t('stockHomeMarketCurrencyColPrice'),
          t(isByTurnover ? 'stockHomeMarketCurrencyColTurnover' : 'stockHomeMarketCurrencyColChange'),
        ]}
        rows={members.map((member) => {
          // Live values change the figures but not the order: rows stay as loaded, even when one
          // company overtakes another in the meantime.
          const quote = memberQuote(member, live.get(member.code));
          return {
            code: quote.code,
            name: quote.name,
            price: currencyPriceText(quote.price),
            figure: isByTurnover ? formatQuoteNumber(quote.turnover, 'amount') : quote.changeRateText,
            figureTrend: isByTurnover ? 'flat' : quote.trend,
            trend: quote.trend,
          };
        })}
        tab={sector}
        active={active}
        Line={CurrencyLine}
        onOpen={(code) => onOpen(code, members)}
      />
    </Card>
  );
}

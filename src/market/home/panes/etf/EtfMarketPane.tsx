/*
 * Shows exchange-traded funds as sections of cards and, below them, a ranking with tabs. One
 * useLiveIndexList call covers all funds, and its rows become a map by code that cards and ranking
 * share, so both show the same figures. Before its row arrives, a card has the listed name, a flat
 * trend and "--" for the change rate. Opening goes through one callback that takes the list the
 * fund was opened from: the section for a card, the ranked funds for a table row.
 */
import { memo, useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Icon } from '~/ui/icons/Icon';
import { useReturnState } from '~/ui/useReturnState';
import { buildEtfSparkline, EtfRankTrend, EtfSparklinePlaceholder } from './EtfLines';
import './EtfMarketPane.css';
import { ETF_RANK_TABS, type EtfRank, rankEtfs } from './etfRanking';
import { ETF_LIST, ETF_SECTIONS } from './etfSections';
import type { Listed } from '../listed';
import '../marketPanes.css';
import { MinuteLine } from '../MinuteLine';
import { QuoteCard } from '../QuoteCard';
import { QuoteCards } from '../QuoteCards';
import { RankTable } from '../RankTable';
import { RankTabs } from '../RankTabs';
import { useOpenFromList } from '../useOpenFromList';

const ETF_CODES = ETF_LIST.map(({ code }) => code);
/**
 * One shared empty list, so a hidden pane hands over the same array in each render.
 */
const NO_CODES: string[] = [];

type Rows = ReadonlyMap<string, IndexQuoteRow>;
type OpenEtf = (code: string, list: readonly Listed[]) => void;

/** The broad funds of many companies are called alike: the company behind the name says little. */
const shortName = (name: string) => name.replace(/^(.*?ETF).*$/i, '$1');

const threeDecimals = (price: number | null | undefined) => formatQuoteNumber(price, 'price', 3);

interface EtfCardProps {
  item: Listed;
  list: readonly Listed[];
  /**
   * Cuts the name after its first "ETF", in upper or lower case: 沪深300ETFabc becomes 沪深300ETF. A
   * name without it stays whole.
   */
  isBroad: boolean;
  /**
   * Missing until the live list has this fund.
   */
  row?: IndexQuoteRow;
  active: boolean;
  onOpen: OpenEtf;
}

/**
 * memo spares a card whose props are unchanged. That works only while item and list are module
 * constants and onOpen keeps its identity.
 */
const EtfCard = memo(function EtfCard({ item, list, isBroad, row, active, onOpen }: EtfCardProps) {
  // An empty live name also gives way to the listed one, hence || and not ??.
  const name = row?.name || item.name;
  const trend = row?.trend ?? 'flat';
  // Only a gain gets a plus; a missing or zero change gets no sign.
  const sign = (row?.change ?? 0) > 0 ? '+' : '';
  return (
    <QuoteCard
      name={isBroad ? shortName(name) : name}
      price={threeDecimals(row?.price)}
      changes={[sign + threeDecimals(row?.change), row?.changeRateText ?? '--']}
      trend={trend}
      onOpen={() => onOpen(item.code, list)}
    >
      <MinuteLine
        code={item.code}
        trend={trend}
        active={active}
        build={buildEtfSparkline}
        placeholder={<EtfSparklinePlaceholder />}
      />
    </QuoteCard>
  );
});

/**
 * Tabs not named here use the head of the change column. figureOf has to make the same split, or
 * head and figure part ways.
 */
const figureHeads: Partial<Record<EtfRank, string>> = {
  premium: 'stockHomeMarketEtfColPremium',
  scale: 'stockHomeMarketEtfColScale',
};

/**
 * Premium and scale show the figure they rank by; the other tabs show the change rate.
 */
function figureOf(rank: EtfRank, row?: IndexQuoteRow): string {
  if (rank === 'premium') return formatQuoteNumber(row?.premiumDiscountRate, 'signedPercent');
  return rank === 'scale' ? formatQuoteNumber(row?.fundNetAsset, 'amount') : (row?.changeRateText ?? '--');
}

function EtfRanking({ rows, active, onOpen }: { rows: Rows; active: boolean; onOpen: OpenEtf }) {
  const { t } = useTranslation();
  const [rank, setRank] = useReturnState<EtfRank>('etf rank', 'hot');
  // Ranks anew in each render, so live rows can move funds while the tab stays the same.
  const ranked = rankEtfs(ETF_LIST, rows, rank);
  // Hands over the ranked funds as the table shows them, ten at most and in that order, not the
  // whole ETF_LIST.
  const open = (code: string) =>
    onOpen(
      code,
      ranked.map(({ item }) => item),
    );
  return (
    <Card>
      <SectionHeader title={t('stockHomeMarketEtfPerformance')} />
      <RankTabs
        label={t('stockHomeMarketEtfPerformance')}
        tabs={ETF_RANK_TABS}
        chosen={rank}
        onChoose={setRank}
      />
      <p className="etf-ranking__note">
        <Icon name="check" size={14} />
        {t('stockHomeMarketEtfRankNote')}
      </p>
      <RankTable
        heads={[
          t('stockHomeMarketEtfColName'),
          t('stockHomeMarketEtfColChart'),
          t('stockHomeMarketEtfColPrice'),
          t(figureHeads[rank] ?? 'stockHomeMarketEtfColChange'),
        ]}
        rows={ranked.map(({ item, row }) => ({
          code: item.code,
          name: row?.name || item.name,
          price: threeDecimals(row?.price),
          figure: figureOf(rank, row),
          trend: row?.trend ?? 'flat',
        }))}
        tab={rank}
        active={active}
        Line={EtfRankTrend}
        onOpen={open}
      />
    </Card>
  );
}

/** Funds that trade like shares. A hidden pane follows none of them. */
export function EtfMarketPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-etf');
  const { rows } = useLiveIndexList(active ? ETF_CODES : NO_CODES);
  // Rows are found by code and not by position, so the live list may come in another order or lack
  // some funds.
  const byCode = useMemo(() => new Map(rows.map((row) => [row.zoltCode, row])), [rows]);
  // A stable callback lets the memo of EtfCard work; a new one per render would redraw each card.
  const open = useCallback<OpenEtf>((code, list) => openFromList(code, list, 'ETF市场'), [openFromList]);
  return (
    <div className="market-pane stock-home-etf">
      {ETF_SECTIONS.map(({ key, titleKey, items }) => (
        <QuoteCards key={key} title={t(titleKey)}>
          {items.map((item) => (
            <EtfCard
              key={item.code}
              item={item}
              list={items}
              isBroad={key === 'broad'}
              row={byCode.get(item.code)}
              active={active}
              onOpen={open}
            />
          ))}
        </QuoteCards>
      ))}
      <EtfRanking rows={byCode} active={active} onOpen={open} />
    </div>
  );
}

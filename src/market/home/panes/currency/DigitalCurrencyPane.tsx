/*
 * Draws the pane for digital money: card sections for Hong Kong funds, US funds and indices, then
 * a stock ranking for each entry of CURRENCY_STOCK_SECTIONS. Both fund lists come from one load
 * and the indices from a constant, so the indices show first and a fund section appears once it
 * has members. The codes of all cards go to one live map, where each card looks up its own quote.
 * Cards and rankings share one open callback, which takes a code together with the list it was
 * opened from.
 */
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { securityMarketOf } from '~/market/data/calendar/securityKind';
import { useLoad } from '~/ui/load/useLoad';
import type { Listed } from '../listed';
import '../marketPanes.css';
import { MemberCard } from '../MemberCard';
import type { PaneLook } from '../PaneSparkline';
import { QuoteCards } from '../QuoteCards';
import { loadSectorMembers, type SectorMember, signedText } from '../sectorMembers';
import { useLiveIndexMap } from '../useLiveIndexMap';
import { useOpenFromList } from '../useOpenFromList';
import {
  BLOCKCHAIN_INDICES,
  CURRENCY_STOCK_SECTIONS,
  currencyPriceText,
  HK_CURRENCY_ETFS,
  pickHkCurrencyEtfs,
  US_CURRENCY_ETFS,
} from './currencyLists';
import { CurrencyStockRanking } from './CurrencyStockRanking';

const LOOK: PaneLook = {
  width: 100,
  height: 30,
  margin: 3,
  // One percent of the price: 50 gives 0.5. At a price of 0 the product is 0, so 1 steps in and
  // the span is never 0.
  spanOfEqual: (price) => 0.01 * Math.abs(price) || 1,
  shade: 0.18,
};

const loadEtfs = async () => {
  // Promise.all keeps the order of its inputs, so the first reply is Hong Kong. If either request
  // rejects, the whole load rejects.
  const [hk, us] = await Promise.all([HK_CURRENCY_ETFS, US_CURRENCY_ETFS].map(loadSectorMembers));
  return { hk: pickHkCurrencyEtfs(hk), us };
};

/** Small changes need a decimal more. */
const changeText = (change: number | null) => signedText(change, Math.abs(change ?? 0) < 1 ? 3 : 2);

/** Funds, indices and companies that follow digital money. */
export function DigitalCurrencyPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-currency');
  const etfs = useLoad(active && 'digital currency funds', loadEtfs).data;
  const sections: { titleKey: string; items: readonly SectorMember[] }[] = [
    { titleKey: 'stockHomeMarketCurrencyHkEtf', items: etfs?.hk ?? [] },
    { titleKey: 'stockHomeMarketCurrencyUsEtf', items: etfs?.us ?? [] },
    { titleKey: 'stockHomeMarketCurrencyIndex', items: BLOCKCHAIN_INDICES },
  ];
  // The memo keeps one array until the funds change; before they arrive it holds just the index
  // codes.
  const codes = useMemo(
    () => [...(etfs?.hk ?? []), ...(etfs?.us ?? []), ...BLOCKCHAIN_INDICES].map(({ code }) => code),
    [etfs],
  );
  const live = useLiveIndexMap(codes, active);
  const open = useCallback(
    (code: string, list: readonly Listed[]) => openFromList(code, list, '货币市场'),
    [openFromList],
  );
  return (
    <div className="market-pane">
      {sections
        .filter(({ items }) => items.length)
        .map(({ titleKey, items }) => (
          <QuoteCards key={titleKey} title={t(titleKey)}>
            {items.map((item) => (
              <MemberCard
                key={item.code}
                member={item}
                live={live.get(item.code)}
                priceText={currencyPriceText}
                changeText={changeText}
                market={securityMarketOf(undefined, item.code)}
                active={active}
                look={LOOK}
                onOpen={() => open(item.code, items)}
              />
            ))}
          </QuoteCards>
        ))}
      {CURRENCY_STOCK_SECTIONS.map(({ titleKey, sector }) => (
        <CurrencyStockRanking
          key={sector}
          title={t(titleKey)}
          sector={sector}
          active={active}
          onOpen={open}
        />
      ))}
    </div>
  );
}

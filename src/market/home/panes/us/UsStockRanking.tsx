/*
 * Shows the American stock ranking with its tabs. The chosen tab's rows come either from a live
 * query, where the tab has a statement, or from the hot list joined with live quotes. Both sources
 * yield the same fields, so one table shows them all, and a tapped row is reported with the whole
 * ranking as its list.
 */
import { useTranslation } from 'react-i18next';
import { listHotStocks } from '~/market/data/api/hotStocks';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { useLiveQueryRows } from '~/market/data/lists/useLiveQueryRows';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import { useReturnState } from '~/ui/useReturnState';
import type { Listed } from '../listed';
import { RankTable } from '../RankTable';
import { RankTabs } from '../RankTabs';
import { UsRankSparkline } from './UsRankSparkline';
import { rankingStatement, readUsQuote, usPriceText } from './usRows';

/**
 * Built once, when the module loads. The keys also give the type of the chosen tab, so a new tab
 * needs only an entry here.
 */
const US_RANK_TABS = [
  { key: 'hot', titleKey: 'stockHomeMarketUsRankHot', statement: '' },
  {
    key: 'cnUp',
    titleKey: 'stockHomeMarketUsRankCnUp',
    statement: rankingStatement('a005010700000000', 'DESC'),
  },
  {
    key: 'cnDown',
    titleKey: 'stockHomeMarketUsRankCnDown',
    statement: rankingStatement('a005010700000000', 'ASC'),
  },
  {
    key: 'spUp',
    titleKey: 'stockHomeMarketUsRankSpUp',
    statement: rankingStatement('a005010800000000', 'DESC'),
  },
] as const;

/**
 * This cuts only the hot list; the other rankings are as long as their statements make them.
 */
const LONGEST = 10;

/** What many trade, asked for anew whenever its tab opens. */
function useHotRows(isOpen: boolean) {
  // The load key is false while the tab is closed. A failed request becomes an empty list, so the
  // table shows no rows rather than an error.
  const list = useLoad(isOpen && 'american hot stocks', () =>
    listHotStocks({ region: 'US' }).catch(() => []),
  );
  // Checking isOpen again drops a list that was loaded earlier, so a closed tab asks for no live
  // quotes.
  const stocks = (isOpen && list.data?.slice(0, LONGEST)) || [];
  const { rows } = useLiveIndexList(stocks.map(({ zoltCode }) => zoltCode));
  return stocks.map(({ zoltCode, zoltName }) => {
    const row = rows.find((one) => one.zoltCode === zoltCode);
    // A live row whose name is just its code counts as unnamed; the hot list's name is used then,
    // and the code only when that is missing too.
    const hasName = row && row.name !== zoltCode;
    return {
      zoltCode,
      name: (hasName && row.name) || zoltName || zoltCode,
      price: row?.price ?? null,
      changeRateText: row?.changeRateText ?? '--',
      trend: row?.trend ?? ('flat' as const),
    };
  });
}

interface UsStockRankingProps {
  active: boolean;
  /**
   * The list holds the rows as they are shown, in their order.
   */
  onOpen: (code: string, list: readonly Listed[]) => void;
}

export function UsStockRanking({ active, onOpen }: UsStockRankingProps) {
  const { t } = useTranslation();
  const [rank, setRank] = useReturnState<(typeof US_RANK_TABS)[number]['key']>('us rank', 'hot');
  const statement = US_RANK_TABS.find(({ key }) => key === rank)?.statement ?? '';
  // Hooks must run on each render, so both sources are called whatever the tab, and the choice
  // between them is made afterwards.
  const ranked = useLiveQueryRows(statement, readUsQuote).rows;
  const hot = useHotRows(rank === 'hot');
  const rows = statement ? ranked : hot;
  const title = t('stockHomeMarketUsRanking');
  return (
    <Card>
      <SectionHeader title={title} />
      <RankTabs label={title} tabs={US_RANK_TABS} chosen={rank} onChoose={setRank} />
      <RankTable
        heads={[
          t('stockHomeMarketUsColName'),
          t('stockHomeMarketUsColChart'),
          t('stockHomeMarketUsColPrice'),
          t('stockHomeMarketUsColChange'),
        ]}
        rows={rows.map(({ zoltCode, name, price, changeRateText, trend }) => ({
          code: zoltCode,
          name,
          price: usPriceText(price),
          figure: changeRateText,
          trend,
        }))}
        tab={rank}
        active={active}
        Line={UsRankSparkline}
        onOpen={(code) =>
          onOpen(
            code,
            rows.map(({ zoltCode, name }) => ({ code: zoltCode, name })),
          )
        }
      />
    </Card>
  );
}

/*
 * Shows the fund indices as a row of buttons with benefit and sparkline. Loaded indices and
 * placeholders have the same fields, so both take the same path through the drawing, and only the
 * press handler tells them apart.
 */
import { type FundIndex, listFundIndices } from '~/market/data/api/fundService';
import { TrendText } from '~/market/data/quotes/TrendText';
import { useLoad } from '~/ui/load/useLoad';
import './FundIndexSection.css';
import { fundIndexBenefit } from './fundReturns';
import { FundSparkline } from './FundSparkline';
import { QuoteCards } from '../QuoteCards';
import { useOpenFromList } from '../useOpenFromList';

/**
 * Serves twice: it makes the placeholders' keys unique, and it marks codes that must not be
 * opened.
 */
const PLACEHOLDER = 'placeholder-';

/** They keep the place until the indices are there, and when they don't come. */
const FUND_INDEX_PLACEHOLDERS = Array.from({ length: 6 }, (_, place) => ({
  name: '--',
  code: `${PLACEHOLDER}${place}`,
  benefit: '--',
  line: [] as number[],
}));

/** The house's own fund indices, with what a year has brought. */
export function FundIndexSection({ active }: { active: boolean }) {
  const openFromList = useOpenFromList('market-fund-index');
  // Asked for until they have come once.
  const loaded = useLoad(active && 'fund indices', async (_signal, shown?: FundIndex[]) =>
    shown?.length ? shown : listFundIndices(),
  ).data;
  // An empty answer counts like none, so the six placeholders stay.
  const indices = loaded?.length ? loaded : FUND_INDEX_PLACEHOLDERS;
  const open = (code: string) => {
    if (code && !code.startsWith(PLACEHOLDER)) openFromList(code, indices, '基金指数');
  };
  return (
    <QuoteCards title="Zolt基金指数">
      {indices.map(({ name, code, benefit, line }) => {
        // The placeholders' "--" comes back as "--" with a flat trend, so they need no case of
        // their own.
        const { text, trend } = fundIndexBenefit(benefit);
        return (
          <button key={code} type="button" className="fund-index" onClick={() => open(code)}>
            <span className="fund-index__name">{name}</span>
            <TrendText trend={trend} className="fund-index__benefit">
              {text}
            </TrendText>
            <small>近一年</small>
            <FundSparkline values={line} />
          </button>
        );
      })}
    </QuoteCards>
  );
}

/*
 * Shows what a product holds in one card: a chart of changing size, a table of shares and, when
 * there are rows for it, an analysis of the largest holdings. Everything comes from the props; an
 * empty list leaves `undefined` dates for textOrNone.
 */
import { BankDetailCard } from './BankDetailCard';
import { percentText, textOrNone } from './bankFigures';
import { BankHoldScaleChart } from './BankHoldScaleChart';
import { BankTopHoldings } from './BankTopHoldings';
import type { BankProductDetail } from './loadBankProductDetail';

/** What a product holds, and how that changed. */
export function BankHoldings({
  holdScale,
  holdings,
  topHoldings,
}: Pick<BankProductDetail, 'holdScale' | 'holdings' | 'topHoldings'>) {
  // The chart's date is that of the last row, as the loader asks for this report with dates
  // ascending. Table rows are keyed by place, so a repeated name does no harm.
  return (
    <BankDetailCard title="持仓明细">
      <h6>前十持仓规模变动</h6>
      <p className="bank-detail-card__note">更新于{textOrNone(holdScale[holdScale.length - 1]?.date)}</p>
      <BankHoldScaleChart rows={holdScale} />
      <h6>前十持仓明细（{textOrNone(holdings[0]?.date)}）</h6>
      <table className="bank-detail-card__table">
        <thead>
          <tr>
            <th scope="col">资产名称</th>
            <th scope="col">占比</th>
          </tr>
        </thead>
        <tbody>
          {holdings.map(({ name, type, ratio }, place) => (
            <tr key={place}>
              <td>
                {name}
                <small>{type}</small>
              </td>
              <td>{percentText(ratio)}</td>
            </tr>
          ))}
        </tbody>
      </table>
      {topHoldings.length > 0 && <BankTopHoldings rows={topHoldings} />}
    </BankDetailCard>
  );
}

/*
 * Writes a sentence about each of a product's largest holdings and lists them in the order given.
 * Names serve as keys, so they must differ.
 */
import { bankAmountText, formatDisplayDate, percentText } from './bankFigures';
import './BankTopHoldings.css';
import type { TopHolding } from './loadBankProductDetail';

/** What happened to a holding since the last quarter; "" when nothing did. */
function changeText(change: number | null): string {
  if (!change) return '';
  // The word carries the sign, so the amount is made positive: -25,000,000 becomes 减少2500.00万元.
  // The closing comma joins it to the next clause.
  return `较上季度${change > 0 ? '增加' : '减少'}${bankAmountText(Math.abs(change))}元，`;
}

export const topHoldingText = ({
  name,
  amount,
  ratio,
  quarterChange,
  firstHoldingDate,
}: TopHolding): string =>
  `${name}集合管理计划本季持仓${bankAmountText(amount)}元，占比:${percentText(ratio)}，` +
  `${changeText(quarterChange)}最早于${formatDisplayDate(firstHoldingDate)}开始持仓`;

export const BankTopHoldings = ({ rows }: { rows: readonly TopHolding[] }) => (
  <>
    <h6>Top3持仓分析</h6>
    <ol className="bank-top-holdings">
      {rows.map((holding) => (
        <li key={holding.name}>
          <strong>{holding.name}</strong>
          <p>{topHoldingText(holding)}</p>
        </li>
      ))}
    </ol>
  </>
);

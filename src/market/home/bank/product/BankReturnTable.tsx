/*
 * Compares a product's returns with the average of its type in a table, under two tabs. The chosen
 * tab picks both the heading of the first column and the list of rows, so no data is loaded on a
 * switch.
 */
import { useState } from 'react';
import { CardTabs } from '~/market/cards/frame/CardTabs';
import './BankDetailCard.css';
import type { BankProductDetail } from './loadBankProductDetail';
import { SignedPercent } from './SignedPercent';

/**
 * Each key is also the name of a prop: `returns[view]` finds the rows by it, so a new tab needs a
 * list of the same name.
 */
const VIEWS = [
  { key: 'phase', label: '阶段涨幅', head: '时间区间' },
  { key: 'annual', label: '年度涨幅', head: '年份' },
] as const;

/** A product beside those of its type, up to now or year by year. */
export function BankReturnTable(returns: Pick<BankProductDetail, 'phase' | 'annual'>) {
  // Kept as a key rather than a row list, so new props show at once.
  const [view, setView] = useState<'phase' | 'annual'>('phase');
  return (
    <>
      <CardTabs items={VIEWS} value={view} onChange={setView} ariaLabel="阶段涨幅" />
      <table className="bank-detail-card__table">
        <thead>
          <tr>
            <th scope="col">{VIEWS.find(({ key }) => key === view)?.head}</th>
            <th scope="col">涨跌幅</th>
            <th scope="col">同类平均</th>
          </tr>
        </thead>
        <tbody>
          {returns[view].map(({ label, product, average }) => (
            <tr key={label}>
              <td>{label}</td>
              <td>
                <SignedPercent value={product} />
              </td>
              <td>
                <SignedPercent value={average} />
              </td>
            </tr>
          ))}
        </tbody>
      </table>
    </>
  );
}

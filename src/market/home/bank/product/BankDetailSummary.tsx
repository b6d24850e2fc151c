import { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';
import '~/market/cards/frame/BusinessCard.css';
import { Card } from '~/ui/cards/Card';
import { textOrNone } from './bankFigures';
import './BankDetailSummary.css';
import type { BankProductDetail } from './loadBankProductDetail';
import { SignedPercent } from './SignedPercent';

/** What a product is worth and what it has earned. */
export function BankDetailSummary({ subtitle, summary }: Pick<BankProductDetail, 'subtitle' | 'summary'>) {
  const { navDate, nav, benchmark, returns } = summary;
  const figures = [
    { label: '近3月', value: returns.month3 },
    { label: '近6月', value: returns.month6 },
    { label: '近1年', value: returns.year1 },
    { label: '近3年', value: returns.year3 },
    { label: '成立以来', value: returns.since },
  ];
  return (
    <Card className="orvex-assets-stock-detail__section bank-summary">
      <p className="bank-summary__subtitle">{textOrNone(subtitle)}</p>
      <div className="bank-summary__value">
        <span>净值 {navDate.slice(5)}</span>
        <b>{formatQuoteNumber(nav, 'price', 4)}</b>
      </div>
      <dl className="bank-summary__figures">
        {figures.map(({ label, value }) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>
              <SignedPercent value={value} />
            </dd>
          </div>
        ))}
        <div>
          <dt>业绩比较基准</dt>
          <dd className="is-text">{textOrNone(benchmark)}</dd>
        </div>
      </dl>
    </Card>
  );
}

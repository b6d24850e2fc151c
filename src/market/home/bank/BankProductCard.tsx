import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { BankLogo } from './BankLogo';
import { RISK_LEVEL_OPTIONS, riskPlace } from './bankOptions';
import './BankProductCard.css';
import type { BankProduct } from './queryBankProducts';
import { useOpenBankProduct } from './useOpenBankProduct';

/** A benchmark in words is too long for its place. */
export const benchmarkText = (benchmark: string): string =>
  /^[\d.%-]+$/.test(benchmark) ? benchmark : NO_VALUE;

/** 2026-03-15 gives 03/15. */
export const raisingDay = (date: string): string => date.slice(5, 10).replace('-', '/') || NO_VALUE;

/** A product that is sold for some days and then runs to its end. */
export function BankProductCard({ product }: { product: BankProduct }) {
  const openProduct = useOpenBankProduct();
  const { code, name, issuer, riskCode, currency, term, benchmark, raisingStart, raisingEnd } = product;
  const risk = riskPlace(riskCode);
  return (
    <button type="button" className="bank-product-card" disabled={!code} onClick={() => openProduct(code)}>
      <span className="bank-product-card__head">
        <BankLogo name={issuer || NO_VALUE} />
        <span className="bank-product-card__name">
          <strong>{name || NO_VALUE}</strong>
          <span className="bank-product-card__tags">
            {risk >= 0 && <i className={`is-risk-${risk + 1}`}>{RISK_LEVEL_OPTIONS[risk].label}</i>}
            <i>{currency || NO_VALUE}</i>
            <i>{term || NO_VALUE}</i>
          </span>
        </span>
      </span>
      <span className="bank-product-card__figures">
        <span>
          <b>{benchmarkText(benchmark)}</b>
          业绩比较基准
        </span>
        <span>
          <b>
            {raisingDay(raisingStart)}~{raisingDay(raisingEnd)}
          </b>
          初始销售时间
        </span>
      </span>
    </button>
  );
}

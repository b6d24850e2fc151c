import { useState } from 'react';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import type { BankFilters } from './BankFilterBar';
import './BankFinancialPane.css';
import { CLOSED_PATTERN, CLOSED_TERM_OPTIONS, RISK_LEVEL_OPTIONS } from './bankOptions';
import { BankProductCard } from './BankProductCard';
import { ChoiceChips } from './ChoiceChips';
import { type BankProduct, queryBankProducts } from './queryBankProducts';
import { useKeptData } from '../panes/useKeptData';

const CARDS = 8;

/** Stand for products that aren't there. */
const NOTHING: readonly BankProduct[] = Array.from({ length: 3 }, () => ({
  code: '',
  name: '',
  issuer: '',
  returns: {},
  riskCode: '',
  benchmark: '',
  raisingStart: '',
  raisingEnd: '',
  currency: '',
  term: '',
}));

/** Products that run to their end. */
export function BankClosedSelection({ banks, currencies }: BankFilters) {
  const [risks, setRisks] = useState<string[]>([]);
  const [terms, setTerms] = useState<string[]>([]);
  // Several choices are sent as one text with commas between them; an empty list becomes an empty
  // text.
  const query = {
    pageSize: CARDS,
    RisklevelCode: risks.join(),
    PeriodLimitType: terms.join(),
    SalesAgency: banks.join(),
    OperatePatternNew: CLOSED_PATTERN,
    CurrencyType: currencies.join(),
  };
  // The key spells out the whole query, so a field added to the query becomes part of the key by
  // itself.
  const found = useLoad(JSON.stringify(query), () => queryBankProducts(query));
  const products = useKeptData(found) ?? [];
  // The note shows only while loading with nothing to draw. Once that is over, an empty or failed
  // answer gives three blank cards, whose codes are empty, so their place serves as the key.
  const isFirst = found.status === 'loading' && products.length === 0;
  return (
    <Card>
      <SectionHeader title="在售(封闭式)精选" />
      <ChoiceChips label="风险等级" options={RISK_LEVEL_OPTIONS} chosen={risks} onChange={setRisks} />
      <ChoiceChips label="产品期限" options={CLOSED_TERM_OPTIONS} chosen={terms} onChange={setTerms} />
      {isFirst && <p className="bank-pane__note">暂无数据</p>}
      {!isFirst &&
        (products.length ? products : NOTHING).map((product, place) => (
          <BankProductCard key={product.code || place} product={product} />
        ))}
    </Card>
  );
}

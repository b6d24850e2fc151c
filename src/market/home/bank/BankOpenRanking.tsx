import { type ReactNode, useState } from 'react';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import type { BankFilters } from './BankFilterBar';
import './BankFinancialPane.css';
import { OPEN_PATTERNS, RISK_LEVEL_OPTIONS, type ReturnPeriod, riskPlace } from './bankOptions';
import { BankTable } from './BankTable';
import { ChoiceChips } from './ChoiceChips';
import { queryBankProducts } from './queryBankProducts';
import { useKeptData } from '../panes/useKeptData';

const ROWS = 10;
const EMPTY_ROWS = 5;

interface BankOpenRankingProps extends BankFilters {
  filterBar: ReactNode;
}

/** The best of the products that one can leave again. */
export function BankOpenRanking({ banks, currencies, filterBar }: BankOpenRankingProps) {
  const [risks, setRisks] = useState<string[]>([]);
  const [period, setPeriod] = useState<ReturnPeriod>('Return3M');
  // The service can't tell risks within a choice of banks or currencies.
  const isChosenHere = banks.length + currencies.length > 0;
  const query = {
    pageSize: ROWS,
    sortKey: period,
    RisklevelCode: isChosenHere ? '' : risks.join(),
    SalesAgency: banks.join(),
    OperatePatternNew: OPEN_PATTERNS,
    CurrencyType: currencies.join(),
    LatestScale: ['20000000~99999999999999'],
  };
  const found = useLoad(JSON.stringify(query), () => queryBankProducts(query));
  const products = useKeptData(found) ?? [];
  const shown =
    isChosenHere && risks.length
      ? products.filter(({ riskCode }) => risks.some((risk) => riskPlace(risk) === riskPlace(riskCode)))
      : products;
  return (
    <Card>
      <div className="bank-pane__head">
        <SectionHeader title="在售(开放式)排行" />
        {filterBar}
      </div>
      <ChoiceChips label="风险等级" options={RISK_LEVEL_OPTIONS} chosen={risks} onChange={setRisks} />
      <BankTable
        products={shown}
        emptyRows={EMPTY_ROWS}
        period={period}
        onPeriodChange={setPeriod}
        isBusy={found.status === 'loading'}
      />
    </Card>
  );
}

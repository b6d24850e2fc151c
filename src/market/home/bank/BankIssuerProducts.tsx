/*
 * Lists what one issuer sells, page by page, with tabs for the issuer, chips for risk and type,
 * and a table sorted by the return of a chosen period. Each of these choices is part of the query,
 * and the query's JSON text is the key of the pages, so a change of any of them makes a different
 * list. The issuers are loaded first, because the key depends on one.
 */
import { useState } from 'react';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Tabs } from '~/ui/controls/Tabs';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { useLoad } from '~/ui/load/useLoad';
import { usePages } from '~/ui/load/usePages';
import './BankFinancialPane.css';
import { RISK_LEVEL_OPTIONS, type ReturnPeriod, TYPE_OPTIONS } from './bankOptions';
import { BankTable } from './BankTable';
import { ChoiceChips } from './ChoiceChips';
import { loadBankIssuers, queryBankProducts } from './queryBankProducts';
import { useKeptData } from '../panes/useKeptData';

const PAGE_SIZE = 20;
const EMPTY_ROWS = 6;
const AHEAD = 200;

/** "开放式" before "封闭式" however they were chosen, and both when neither is. */
const patternsOf = (types: readonly string[]) =>
  TYPE_OPTIONS.map(({ key }) => key)
    .filter((key) => types.length === 0 || types.includes(key))
    .join();

/** Everything that one of the large issuers sells. */
export function BankIssuerProducts() {
  // Empty until the issuers arrive, and the tabs are empty with it.
  const issuers = useLoad('bank issuers', loadBankIssuers).data ?? [];
  const [chosen, setChosen] = useState('');
  const [risks, setRisks] = useState<string[]>([]);
  const [types, setTypes] = useState<string[]>([]);
  const [period, setPeriod] = useState<ReturnPeriod>('Return3M');
  // Until a tab is tapped the first issuer counts as chosen, without being written to the state.
  // Before the list has loaded this is undefined.
  const issuer = chosen || issuers[0]?.id;
  // patternsOf puts the types in a fixed order, so the same two types give the same text, and thus
  // the same key, in whichever order they were tapped.
  const query = {
    pageSize: PAGE_SIZE,
    sortKey: period,
    RisklevelCode: risks.join(),
    IssuerId: issuer,
    OperatePatternNew: patternsOf(types),
  };
  // Without an issuer the key is undefined, not the text of a query that lacks one.
  const pages = usePages({
    key: issuer && JSON.stringify(query),
    // A full page of 20 points to the next one, and 19 or fewer end the list. With exactly 40
    // products, a third and empty page is what ends it.
    load: async (pageNo: number = 1) => {
      const items = await queryBankProducts({ ...query, pageNo });
      return { items, next: items.length < PAGE_SIZE ? undefined : pageNo + 1 };
    },
    idOf: ({ code }) => code,
    aheadPx: AHEAD,
  });
  const products = useKeptData(pages) ?? [];
  // The table is busy only while loading without any pages yet; loading a further page leaves it
  // as it is. The end marker needs at least one product.
  return (
    <Card>
      <SectionHeader title="各发行机构在售产品" />
      <Tabs
        label="发行机构"
        tabs={issuers.map(({ id, name }) => ({ id, label: name }))}
        chosen={issuer ?? ''}
        onChoose={setChosen}
        className="bank-pane__issuers"
      />
      <ChoiceChips label="风险等级" options={RISK_LEVEL_OPTIONS} chosen={risks} onChange={setRisks} />
      <ChoiceChips label="产品类型" options={TYPE_OPTIONS} chosen={types} onChange={setTypes} />
      <BankTable
        products={products}
        emptyRows={EMPTY_ROWS}
        period={period}
        onPeriodChange={setPeriod}
        isBusy={pages.status === 'loading' && !pages.data}
      />
      {pages.data && pages.data.length > 0 && <PagesEnd of={pages} />}
    </Card>
  );
}

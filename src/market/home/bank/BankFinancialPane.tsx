import { useState } from 'react';
import '../panes/marketPanes.css';
import { BankClosedSelection } from './BankClosedSelection';
import { BankFilterBar } from './BankFilterBar';
import './BankFinancialPane.css';
import { BankIssuerProducts } from './BankIssuerProducts';
import { BankOpenRanking } from './BankOpenRanking';

/** What banks sell to whoever wants to save: the best, those with an end, and each issuer's own. */
export function BankFinancialPane() {
  const [banks, setBanks] = useState<string[]>([]);
  const [currencies, setCurrencies] = useState<string[]>([]);
  const filters = { banks, currencies };
  return (
    <div className="market-pane">
      <BankOpenRanking
        {...filters}
        filterBar={<BankFilterBar {...filters} onBanksChange={setBanks} onCurrenciesChange={setCurrencies} />}
      />
      <BankClosedSelection {...filters} />
      <BankIssuerProducts />
    </div>
  );
}

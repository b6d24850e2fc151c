import { HashRouter } from 'react-router';
import { BankFinancialPane } from '~/market/home/bank/BankFinancialPane';
import { mountScreen } from './mountScreen';

/** Panes that the market home doesn't offer yet. */
const panes = { bank: BankFinancialPane };

const key = document.documentElement.dataset.pane;
const Pane = panes[key as keyof typeof panes];

mountScreen(
  <HashRouter>
    <Pane />
  </HashRouter>,
  'inset:0;overflow-y:auto',
);

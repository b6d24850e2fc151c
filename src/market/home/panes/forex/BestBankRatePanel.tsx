/*
 * Shows, for one foreign currency at a time, the best bank price for buying it with yuan and the
 * best for selling it. The chosen tab is the key of the load, so another tab asks for other
 * prices. Each row compares its price with the benchmark that comes with the quote. isPaid
 * separates the two directions: it sets the sign of the gain, the wording and the trend.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useQueryLanguageKey } from '~/market/data/client/useQueryLanguageKey';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Tabs } from '~/ui/controls/Tabs';
import { Icon } from '~/ui/icons/Icon';
import { useLoad } from '~/ui/load/useLoad';
import './BestBankRatePanel.css';
import { type BestBankRate, loadBestBankRates } from './loadBestBankRates';

/**
 * The code goes to the loader and is also the English label; the name is the Chinese label.
 */
const BANK_RATE_CURRENCIES = [
  { code: 'USD', name: '美元' },
  { code: 'HKD', name: '港币' },
  { code: 'EUR', name: '欧元' },
  { code: 'JPY', name: '日元' },
  { code: 'GBP', name: '英镑' },
  { code: 'CAD', name: '加元' },
];

interface RateProps {
  from: string;
  to: string;
  /**
   * With undefined or null the row stays, but has no bank and no comparison.
   */
  quote?: BestBankRate | null;
  /** One pays this price; else one gets it. */
  isPaid: boolean;
}

function Rate({ from, to, quote, isPaid }: RateProps) {
  const { t } = useTranslation();
  const { benchmark } = quote ?? {};
  // A positive gain is good in both directions. Paying 700.1 against a benchmark of 701.2 saves
  // 1.1; getting 701.2 against 699 brings 2.2 more. Without a benchmark the gain is 0 and is not
  // shown.
  const gain = quote && benchmark ? (benchmark.price - quote.price) * (isPaid ? 1 : -1) : 0;
  const words = t(isPaid ? 'stockHomeMarketForexVsBankSave' : 'stockHomeMarketForexVsBankMore');
  return (
    <li className="best-rates__row">
      <span className="best-rates__pair">
        {from}
        <Icon name="next" size={14} />
        {to}
      </span>
      <span className="best-rates__price">
        <TrendText trend={isPaid ? 'down' : 'up'}>{formatQuoteNumber(quote?.price, 'price')}</TrendText>
        <small>{quote?.bank ?? NO_VALUE}</small>
        {benchmark && (
          <small>
            {words.replace('{bank}', benchmark.bank)}
            <TrendText trend={gain >= 0 === isPaid ? 'down' : 'up'}>{Math.abs(gain).toFixed(2)}</TrendText>
            {t('stockHomeMarketForexYuan')}
          </small>
        )}
      </span>
    </li>
  );
}

/** The banks that give most and take least for foreign money. */
export function BestBankRatePanel({ active }: { active: boolean }) {
  const { t } = useTranslation();
  const isEnglish = useQueryLanguageKey();
  const [chosen, setChosen] = useState(BANK_RATE_CURRENCIES[0].code);
  // Prices are read from this load only when it is ready, so the rows are without prices while a
  // currency is loading.
  const rates = useLoad(active && chosen, () => loadBestBankRates(chosen));
  // Another visit asks for prices of its own.
  const { buy, sell } = rates.status === 'ready' ? rates.data : {};
  const tabs = BANK_RATE_CURRENCIES.map(({ code, name }) => ({ id: code, label: isEnglish ? code : name }));
  // The caption and both rows reuse the label of the chosen tab, so they follow the currency and
  // the language together.
  const money = tabs.find(({ id }) => id === chosen)?.label ?? '';
  const yuan = t('stockHomeMarketForexCny');
  const title = t('stockHomeMarketForexBestBank');
  return (
    <Card>
      <SectionHeader title={title} />
      <Tabs label={title} tabs={tabs} chosen={chosen} onChoose={setChosen} className="best-rates__tabs" />
      <p className="best-rates__caption">
        100{money}
        {t('stockHomeMarketForexBestPrice')}
      </p>
      <ul className="best-rates" aria-busy={rates.status === 'loading'}>
        <Rate from={yuan} to={money} quote={sell} isPaid />
        <Rate from={money} to={yuan} quote={buy} isPaid={false} />
      </ul>
      <p className="best-rates__note">{t('stockHomeMarketForexNote')}</p>
    </Card>
  );
}

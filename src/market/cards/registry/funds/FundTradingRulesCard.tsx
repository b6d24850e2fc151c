import { useTranslation } from 'react-i18next';
import { getAppLanguage } from '~/i18n/appLanguage';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { Icon } from '~/ui/icons/Icon';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { tradeDays } from './fundCompany';
import './FundTradingRulesCard.css';

const TEXTS = { empty: 'assetsFundTradingRulesEmpty', error: 'assetsFundTradingRulesError' };
const FEATURES = [
  ['ZoltPurchase', 'InstantRefund'],
  ['BankPayment', 'FastTrade'],
  ['LargeTransfer', 'Unlimited'],
];

/** 2026-03-10 gives 03-10(星期二). */
export function formatRuleDate(text: string | undefined, locale = getAppLanguage()): string {
  const [, day] = /^\d{4}-(\d{2}-\d{2})$/.exec(text?.trim() ?? '') ?? [];
  if (!day) return text || NO_VALUE;
  const language = locale === 'zh-CN' ? 'zh-CN' : 'en-US';
  const weekday = new Date(`${text?.trim()}T00:00:00Z`).toLocaleDateString(language, {
    weekday: 'long',
    timeZone: 'UTC',
  });
  return `${day}(${weekday})`;
}

/** What happens after a purchase, and how one can pay. */
export function FundTradingRulesCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(tradeDays, [zoltCode]);
  const steps = [
    ['BuySubmit', t('assetsFundTradingRulesTodayBefore15')],
    ['ConfirmShare', formatRuleDate(state.data?.confirmDate)],
    ['ViewProfit', formatRuleDate(state.data?.incomeStartDate)],
  ];
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-trading-rules"
      title={title}
      state={state}
      texts={TEXTS}
    >
      <ol className="fund-trading-rules-card__timeline">
        {steps.map(([words, text]) => (
          <li key={words} className="fund-trading-rules-card__step">
            <span>{t(`assetsFundTradingRules${words}`)}</span>
            <i className="fund-trading-rules-card__dot" />
            <small>{text}</small>
          </li>
        ))}
      </ol>
      <ul className="fund-trading-rules-card__features">
        {FEATURES.map(([words, caption]) => (
          <li key={words}>
            <Icon name="check" size={40} />
            {t(`assetsFundTradingRules${words}`)}
            <small>{t(`assetsFundTradingRules${caption}`)}</small>
          </li>
        ))}
      </ul>
    </DataCard>
  );
}

import { useTranslation } from 'react-i18next';
import type { TopicBeneficiary } from '~/market/data/api/hotTopics';
import type { QuoteSummary } from '~/market/data/quotes/buildQuoteSummaryMap';
import { PriceFlash } from '~/market/data/quotes/PriceFlash';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { IconButton } from '~/ui/controls/IconButton';
import { pressProps } from '~/ui/touch/pressProps';
import { beneficiaryChange, beneficiaryPrice, chainLabelOf, inflowText } from './beneficiaryFigures';
import { changeTrendOf, parseChangeNumber } from './changeNumber';
import './HotTopicDetailPage.css';

interface HotTopicBeneficiaryCardProps {
  item: TopicBeneficiary;
  quote?: QuoteSummary;
  /** In the currency of its market. */
  inflow?: number;
  onOpen: () => void;
  onAddToChat: () => void;
}

/** A company that gains from a topic: its price, why it gains, and where large orders go. */
export function HotTopicBeneficiaryCard({
  item,
  quote,
  inflow,
  onOpen,
  onAddToChat,
}: HotTopicBeneficiaryCardProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const { zoltCode, zoltName, reason } = item;
  const change = beneficiaryChange(item, quote);
  const price = parseChangeNumber(quote?.currentPrice);
  const chain = chainLabelOf(item);
  return (
    <li className="beneficiary-card">
      <div className="beneficiary-card__main" {...pressProps(onOpen)}>
        <div className="beneficiary-card__head">
          <b>{zoltName || zoltCode}</b>
          <span className={`beneficiary-card__price is-${changeTrendOf(change.replace(/[^\d.+-]/g, ''))}`}>
            {beneficiaryPrice(quote?.currentPrice)}
            {change && ` (${change})`}
          </span>
        </div>
        <span className="beneficiary-card__code">{zoltCode}</span>
        {reason && <p>{reason}</p>}
        <div className="beneficiary-card__tags">
          <span className="beneficiary-card__tag">
            <PriceFlash price={price ?? 0} enabled={price !== null} />
            {t('assetsHotTopicMainNetInflow')}
            <b className={`is-${changeTrendOf(inflow)}`}>{inflowText(inflow, isEnglish)}</b>
          </span>
          {chain && <span className="beneficiary-card__tag">{chain}</span>}
        </div>
      </div>
      <IconButton
        icon="newChat"
        label={t('assetsHotTopicAddToChat')}
        title={t('assetsHotTopicAddToChat')}
        className="beneficiary-card__chat"
        onClick={onAddToChat}
      />
    </li>
  );
}

import { type CSSProperties, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { reportLanguage } from '~/market/data/api/reportGateway';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { BusinessCard } from '../../frame/BusinessCard';
import { Button } from '~/ui/controls/Button';
import type { CardProps } from '../CardProps';
import { useSteadyCard } from '../useCard';
import { BROKERS, type BrokerPeriod, brokerPeriods, type TopBrokers, topBrokers } from './topTenBrokers';
import './TopTenBrokersCard.css';

const NOBODY: TopBrokers = { updateDate: '', buy: [], sell: [] };
const hasNobody = ({ buy, sell }: TopBrokers) => !buy.length && !sell.length;

interface SideProps {
  broker?: TopBrokers['buy'][number];
  side: 'buy' | 'sell';
  most: number;
}

const Side = ({ broker, side, most }: SideProps) => (
  <span
    className={`top-brokers__side is-${side}`}
    style={{ '--bar-width': `${((broker?.valueWan ?? 0) / most) * 100}%` } as CSSProperties}
  >
    <span className="top-brokers__name">{broker?.name}</span>
    <span className="top-brokers__line">
      {broker && (side === 'buy' ? '+' : '-') + broker.valueWan.toFixed(2)}
      <i />
    </span>
  </span>
);

function Brokers({ buy, sell }: TopBrokers) {
  const { t } = useTranslation();
  const most = Math.max(1, Math.ceil(Math.max(...[...buy, ...sell].map(({ valueWan }) => valueWan))));
  return (
    <>
      <div className="top-brokers__row top-brokers__row--head">
        <span>{t('assetsStockTopTenBrokersNetBuy')}</span>
        <span>{t('assetsStockTopTenBrokersNetSell')}</span>
      </div>
      {Array.from({ length: BROKERS }, (_, index) => (
        <div key={index} className="top-brokers__row">
          <Side broker={buy[index]} side="buy" most={most} />
          <Side broker={sell[index]} side="sell" most={most} />
        </div>
      ))}
    </>
  );
}

/** The brokers who bought and sold most. Its rows are there in any case, so that nothing below it moves. */
export function TopTenBrokersCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const [period, setPeriod] = useState<BrokerPeriod>(1);
  const state = useSteadyCard(topBrokers, [zoltCode, period, reportLanguage()], hasNobody);
  const { status, isFetching, data = NOBODY } = state;
  return (
    <BusinessCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__top-ten-brokers"
      title={title}
      tabs={brokerPeriods.map((key) => ({ key, label: t(`assetsStockTopTenBrokersPeriod${key}`) }))}
      activeTab={period}
      onTabChange={setPeriod}
    >
      <p className="top-brokers__facts">
        <span>
          {t('assetsStockTopTenBrokersUpdateDate')}
          {data.updateDate || NO_VALUE}
        </span>
        <span>{t('assetsStockTopTenBrokersUnit')}</span>
      </p>
      <div className="top-brokers" aria-busy={isFetching}>
        <Brokers {...data} />
        {(status === 'error' || status === 'empty') && (
          <div
            className={`orvex-assets-stock-detail__top-ten-brokers-overlay is-${status}`}
            role={status === 'error' ? 'alert' : 'status'}
          >
            <p>{t(`assetsStockTopTenBrokers${status === 'error' ? 'Error' : 'Empty'}`)}</p>
            {status === 'error' && (
              <Button isSmall onClick={state.retry}>
                {t('assetsRetry')}
              </Button>
            )}
          </div>
        )}
      </div>
    </BusinessCard>
  );
}

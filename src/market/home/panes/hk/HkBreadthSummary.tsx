/*
 * Draws a two-part bar of falling and rising shares with their counts, and below it the turnover
 * and the net southbound amount. Both rows come from the caller and may be missing, in which case
 * the parts that depend on them are left out or show NO_VALUE.
 */
import { useTranslation } from 'react-i18next';
import { trendOfRate } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import './HkBreadthSummary.css';
import { type HkIndexRow, hkMoneyText } from './hkRows';

interface HkBreadthSummaryProps {
  main?: HkIndexRow;
  southbound?: HkIndexRow;
}

/** How many shares rise and fall, and the money behind it. */
export function HkBreadthSummary({ main, southbound }: HkBreadthSummaryProps) {
  const { t } = useTranslation();
  // A missing count becomes NaN, which makes `up + down > 0` false and hides the bar; two zeros
  // hide it as well, so nothing is divided by zero. With 600 up and 900 down the widths are 40%
  // and 60%; unchanged shares don't count.
  const [up, down] = [Math.max(main?.upTotal ?? NaN, 0), Math.max(main?.downTotal ?? NaN, 0)];
  const bought = hkMoneyText(southbound?.netTurnover);
  // Decides the colour and the plus sign. A negative amount already carries its minus from
  // hkMoneyText.
  const direction = trendOfRate(southbound?.netTurnover);
  return (
    <div className="hk-breadth">
      {up + down > 0 && (
        <>
          <div className="hk-breadth__bar" aria-hidden>
            <span className="hk-breadth__down" style={{ width: `${(down / (up + down)) * 100}%` }} />
            <span className="hk-breadth__up" style={{ width: `${(up / (up + down)) * 100}%` }} />
          </div>
          <div className="hk-breadth__row">
            <TrendText trend="down">{`${t('stockHomeMarketHkDown')}:${down}`}</TrendText>
            <TrendText trend="up">{`${t('stockHomeMarketHkUp')}:${up}`}</TrendText>
          </div>
        </>
      )}
      <div className="hk-breadth__row">
        <span>
          {t('stockHomeMarketHkTurnover')} <b>{hkMoneyText(main?.turnover) ?? NO_VALUE}</b>
        </span>
        {bought && (
          <span>
            {t('stockHomeMarketHkSouthbound')}{' '}
            <TrendText trend={direction}>{direction === 'up' ? `+${bought}` : bought}</TrendText>
          </span>
        )}
      </div>
    </div>
  );
}

/*
 * Lays out the written terms of a product in four separate cards: introduction, strategy, fees and
 * sales. Each takes its own slice of the product detail and turns raw values into text before
 * handing them on, as BankInfoList shows strings just as they are. Only the strategy card keeps
 * any state.
 */
import { useState } from 'react';
import { Button } from '~/ui/controls/Button';
import { BankDetailCard } from './BankDetailCard';
import { bankAmountText, feeText, hundredMillionText, textOrNone, yuanText } from './bankFigures';
import { BankInfoList } from './BankInfoList';
import './BankTerms.css';
import type { BankProductDetail } from './loadBankProductDetail';

/**
 * The type of a value chooses its format: a number is an amount, so 123456789 reads 1.23亿, while
 * text and null go to textOrNone.
 */
export const BankIntroduction = ({ introduction }: Pick<BankProductDetail, 'introduction'>) => (
  <BankDetailCard title="产品介绍">
    <BankInfoList
      rows={introduction.map(({ label, value }) => ({
        label,
        value: typeof value === 'number' ? bankAmountText(value) : textOrNone(value),
      }))}
    />
  </BankDetailCard>
);

/**
 * The full text is always rendered, and a class marks the shortened state. With an empty strategy
 * there is nothing to unfold, so the button is left out.
 */
export function BankStrategy({ strategy }: Pick<BankProductDetail, 'strategy'>) {
  const [isWhole, setIsWhole] = useState(false);
  return (
    <BankDetailCard title="投资策略">
      <h6>投资范围</h6>
      <p className={`bank-detail-card__text ${isWhole ? '' : 'bank-strategy__start'}`}>
        {textOrNone(strategy)}
      </p>
      {strategy && (
        <Button isSmall className="bank-strategy__more" onClick={() => setIsWhole(!isWhole)}>
          {isWhole ? '收起' : '展开'}
        </Button>
      )}
    </BankDetailCard>
  );
}

/**
 * Fees are raw reply fields, read by the service's own names. A fee of 0 shows as "--", and 0.5 as
 * 0.50%.
 */
export const BankFees = ({ fees }: Pick<BankProductDetail, 'fees'>) => (
  <BankDetailCard title="费率信息">
    <BankInfoList
      rows={[
        { label: '认购费', value: feeText(fees._purchaseFeeRate) },
        { label: '固定管理费', value: feeText(fees._managementFee) },
        { label: '超额业绩报酬', value: feeText(fees._overBenchmarkProfit) },
        { label: '托管费', value: feeText(fees._custodianFee) },
        { label: '销售服务费', value: feeText(fees._distributionFee) },
      ]}
    />
  </BankDetailCard>
);

/**
 * Amounts here come in two scales: yuanText takes plain yuan, so 10000 reads 10,000.00元, while the
 * raising limits are already in 亿, so 50 reads 50亿 and 0 reads "--".
 */
export const BankSales = ({ sales }: Pick<BankProductDetail, 'sales'>) => (
  <BankDetailCard title="销售信息">
    <BankInfoList
      rows={[
        { label: '运作模式', value: textOrNone(sales.OperatePattern) },
        { label: '是否滚动发行', value: textOrNone(sales.IsRollingIssue) },
        { label: '募集起始日', value: textOrNone(sales.RaisingStartDate) },
        { label: '募集结束日', value: textOrNone(sales.RaisingEndDate) },
        { label: '购买起始时间', value: textOrNone(sales.PurchaseStartTime) },
        { label: '购买截止时间', value: textOrNone(sales.PurchaseEndTime) },
        { label: '认购/申购起点', value: yuanText(sales.PurchaseAmount) },
        { label: '最小认购/申购变动金额', value: yuanText(sales.MinPurchasedChangeUnit) },
        { label: '销售地区', value: textOrNone(sales.SaleRegion) },
        { label: '销售对象', value: textOrNone(sales.SaleObject) },
        { label: '募集规模上限', value: hundredMillionText(sales.RaisingScaleUpperLimit) },
        { label: '募集规模下限', value: hundredMillionText(sales.RaisingScaleLowerLimit) },
        { label: '产品成立日', value: textOrNone(sales.SetupDate) },
        { label: '计划到期日', value: textOrNone(sales.ExpirationDate) },
      ]}
    />
    <h6>申购条款</h6>
    <p className="bank-detail-card__text">{textOrNone(sales.PurchaseRedemptionTerms)}</p>
  </BankDetailCard>
);

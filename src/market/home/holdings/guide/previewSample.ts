import type {
  DistributionEntry,
  PnlContributor,
  StyleFactorExposure,
  SummaryCard,
} from '~/market/data/api/holdingAnalysis';
import type { HoldingRecord } from '~/market/data/api/holdingRecords';

type Columns = [
  name: string,
  code: string,
  price: string,
  percent: string,
  quantity: string,
  cost: string,
  marketValue: string,
  pnl: string,
  weight: string,
];

const POSITIONS: Columns[] = [
  ['宁德时代', '300750.SZ', '201.68', '+1.28%', '3,000', '470.00', '605,040', '+95,040', '20.2%'],
  ['北方华创', '002371.SZ', '380.50', '+2.15%', '1,200', '215.00', '456,600', '+90,600', '15.2%'],
  ['中际旭创', '300308.SZ', '165.32', '+0.86%', '1,800', '350.00', '297,576', '+27,576', '9.9%'],
  ['贵州茅台', '600519.SH', '1580.00', '-0.45%', '150', '1,450.00', '237,000', '-10,500', '7.9%'],
  [
    '易方达沪深300ETF联接A',
    '110020.OF',
    '1.8500',
    '+0.62%',
    '180,000',
    '4.7000',
    '333,000',
    '+27,000',
    '11.1%',
  ],
  ['10年期国债ETF', '511260.SH', '118.500', '+0.05%', '1,800', '167.200', '213,300', '+2,340', '7.1%'],
  ['人民币', 'CNY', '1', '-', '857,484', '1', '857,484', '-', '-'],
];

/** A portfolio to look at before one has any. */
export const HOLDINGS_PREVIEW_SAMPLE = {
  metrics: [
    { label: '总市值', value: '3,000,000', desc: '', featured: true },
    { label: '今日盈亏', value: '+10,200', desc: '+0.34%' },
    { label: '浮动盈亏', value: '+232,340', desc: '+8.40%' },
    { label: '仓位', value: '71.42%', desc: '' },
  ] satisfies SummaryCard[],
  allocations: {
    industry: [
      ['新能源', '20.2%'],
      ['半导体', '15.2%'],
      ['通信设备', '9.9%'],
      ['消费', '7.9%'],
      ['其他资产', '18.2%'],
      ['现金', '28.6%'],
    ] satisfies DistributionEntry[],
    category: [
      ['股票', '53.2%'],
      ['基金', '11.1%'],
      ['债券', '7.1%'],
      ['现金', '28.6%'],
    ] satisfies DistributionEntry[],
  },
  contributors: [
    ['宁德时代', '+95,040', 95040],
    ['北方华创', '+90,600', 90600],
    ['中际旭创', '+27,576', 27576],
    ['贵州茅台', '-10,500', -10500],
    ['易方达沪深300ETF联接A', '+27,000', 27000],
    ['10年期国债ETF', '+2,340', 2340],
  ] satisfies PnlContributor[],
  styleFactors: [
    ['成长', 0.18],
    ['盈利', 0.24],
    ['市值', 0.16],
    ['流动性', -0.12],
    ['动量', 0.32],
    ['估值', -0.18],
    ['分红', 0.08],
    ['波动率', -0.14],
    ['技术', 0.26],
    ['资产价值', -0.06],
  ] satisfies StyleFactorExposure[],
  positions: POSITIONS.map(
    ([name, code, price, percent, quantity, cost, marketValue, pnl, weight]): HoldingRecord => ({
      name,
      code,
      price,
      percent,
      quantity,
      cost,
      marketValue,
      pnl,
      weight,
    }),
  ),
};

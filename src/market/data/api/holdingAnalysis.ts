import { type Fields, textOf } from '~/app/base/records/read';
import { firstPresent, presentText } from './aliases';
import { recordsIn } from './extractList';
import type { HoldingRecord } from './holdingRecords';
import { formatMoneyText, formatRatioPercentText, formatTwoDecimals, readNumber } from './holdingTexts';

const classOf = (row: Fields) => textOf(row.DetClsName);

/** How much of the portfolio is invested, in percent: all but its cash. */
export function computePositionLevel(reply: unknown): number | undefined {
  const rows = recordsIn(reply);
  if (!rows.length) return undefined;
  const cash = rows.find((row) => classOf(row) === '现金');
  if (!cash) return 100;
  const weight = readNumber(cash.DetEWeight);
  return weight === undefined ? undefined : (1 - weight) * 100;
}

export interface SummaryCard {
  /** Chinese in both languages: screens know the cards by it. */
  label: string;
  value: string;
  desc: string;
  featured?: true;
}

const NO_DATA = '暂无数据';

export function buildSummaryCards(reply: unknown, positionLevel?: number): SummaryCard[] | undefined {
  const rows = recordsIn(reply);
  const total = rows.find((row) => !textOf(row.pid)) ?? rows.at(-1);
  if (!total) return undefined;
  const money = (...names: string[]) => formatMoneyText(firstPresent(total, ...names), NO_DATA);
  const ratio = (...names: string[]) => formatRatioPercentText(firstPresent(total, ...names), NO_DATA);
  return [
    { label: '总市值', value: money('DetEAmount', 'SigEndTotalAsset2'), desc: '', featured: true },
    { label: '今日盈亏', value: money('DetEDayIncome'), desc: ratio('DetEUDRate') },
    {
      label: '浮动盈亏',
      value: money('DetEFloatIncome', 'DetEIncome'),
      desc: ratio('DetEFloatYield', 'DetEYield'),
    },
    {
      label: '仓位',
      value: positionLevel === undefined ? NO_DATA : `${formatTwoDecimals(positionLevel)}%`,
      desc: '',
    },
  ];
}

/** A class of assets and its share, such as "23.45%". */
export type DistributionEntry = [name: string, share: string];

/** Shares come as ratios, as percents and as texts with "%". */
function percentOf(value: unknown): number | undefined {
  const number = readNumber(value, /[,%]/g);
  if (number === undefined) return undefined;
  return textOf(value).includes('%') || Math.abs(number) > 1 ? number : number * 100;
}

export function buildDistribution(reply: unknown): DistributionEntry[] | undefined {
  const rows = recordsIn(reply);
  const classes = rows.filter((row) => classOf(row) && classOf(row) !== '全部');
  const totals = classes.filter((row) => !textOf(row.DetAssetCode));
  const shares = new Map<string, number>();
  for (const row of [totals, classes, rows].find((list) => list.length) ?? []) {
    const name = presentText(row, 'name', 'industryName', 'assetName', 'category', 'label', 'DetClsName');
    const share = percentOf(
      firstPresent(row, 'weight', 'ratio', 'percent', 'value', 'DetEWeight', 'DetEAmount'),
    );
    if (name && share !== undefined) shares.set(name, (shares.get(name) ?? 0) + share);
  }
  if (!shares.size) return undefined;
  return [...shares].map(([name, share]) => [name, `${formatTwoDecimals(share)}%`]);
}

const STYLE_FACTOR_FIELDS = [
  ['DetLStFGrow', '成长'],
  ['DetLStFProfit', '盈利'],
  ['DetLStFScale', '市值'],
  ['DetLStFFluidity', '流动性'],
  ['DetLStFMomentum', '动量'],
  ['DetLStFLevel', '估值'],
  ['DetLStFDiv', '分红'],
  ['DetLStFVIX', '波动率'],
  ['DetLStFTech', '技术'],
  ['DetLStFAssVal', '资产价值'],
] as const;

/** From -1 to 1. */
export type StyleFactorExposure = [label: string, exposure: number];

export function buildStyleFactors(reply: unknown): StyleFactorExposure[] | undefined {
  const rows = recordsIn(reply);
  const totals = rows.filter((row) => !textOf(row.pid));
  const row = totals.find((one) => classOf(one) === '全部') ?? totals[0] ?? rows[0];
  if (!row) return undefined;
  const exposures = STYLE_FACTOR_FIELDS.flatMap(([field, label]): StyleFactorExposure[] => {
    const value = readNumber(row[field]);
    if (!value) return [];
    const exposure = Math.abs(value) > 1 ? value / 100 : value;
    return [[label, Math.max(-1, Math.min(1, exposure))]];
  });
  return exposures.length ? exposures : undefined;
}

export type PnlContributor = [name: string, pnl: string, value: number];

const MOST_CONTRIBUTORS = 5;

/** The biggest gains, then the biggest losses; `excludedCode` keeps the cash out. */
export function buildPnlContributors(
  holdings: readonly HoldingRecord[],
  excludedCode = '',
): PnlContributor[] | undefined {
  const known = holdings
    .filter(({ code }) => code.trim().toUpperCase() !== excludedCode.trim().toUpperCase())
    .flatMap(({ name, pnl, pnlValue }): PnlContributor[] =>
      pnlValue === undefined ? [] : [[name, pnl, pnlValue]],
    )
    .sort((a, b) => b[2] - a[2]);
  if (!known.length) return undefined;
  const gains = known.slice(0, MOST_CONTRIBUTORS);
  const losses = known.slice(gains.length).slice(-MOST_CONTRIBUTORS).reverse();
  return [...gains, ...losses];
}

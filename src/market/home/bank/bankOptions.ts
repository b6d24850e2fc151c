import { textOf } from '~/app/base/records/read';

interface Option<Key extends string = string> {
  key: Key;
  label: string;
}

export const RISK_LEVEL_OPTIONS: readonly Option[] = [
  { key: '624004001', label: '低风险R1' },
  { key: '624004002', label: '中低风险R2' },
  { key: '624004003', label: '中等风险R3' },
  { key: '624004004', label: '中高风险R4' },
  { key: '624004005', label: '高风险R5' },
];

/** The service writes these codes as texts and as numbers. */
export const riskPlace = (code: unknown): number =>
  RISK_LEVEL_OPTIONS.findIndex(({ key }) => Number(key) === Number(textOf(code)));

/** What a list is ordered by, in the order in which the heading switches through them. */
export const RETURN_PERIOD_OPTIONS = [
  { key: 'Return3M', label: '近3月' },
  { key: 'Return6M', label: '近6月' },
  { key: 'Return1Y', label: '近1年' },
  { key: 'Return1M', label: '近1月' },
] as const;

export type ReturnPeriod = (typeof RETURN_PERIOD_OPTIONS)[number]['key'];

/** The keys go into commands. */
export const CLOSED_TERM_OPTIONS: readonly Option[] = [
  { key: '每天,7天(含)以内,7天-1个月(含),1-3个月(含)', label: '3月以下' },
  { key: '3-6个月(含),6-12个月(含)', label: '3月-1年' },
  { key: '1-3年(含)', label: '1年-3年' },
  { key: '3年以上', label: '3年以上' },
];

export const OPEN_PATTERNS = '每日开放型,定期开放型,最短持有期,其他半开放型';
export const CLOSED_PATTERN = '封闭型';

export const TYPE_OPTIONS: readonly Option[] = [
  { key: OPEN_PATTERNS, label: '开放式' },
  { key: CLOSED_PATTERN, label: '封闭式' },
];

export const CURRENCY_OPTIONS: readonly Option[] = [
  { key: '人民币', label: '人民币' },
  { key: '美元', label: '美元' },
  { key: '港币', label: '港币' },
  { key: '欧元,英镑,日元,其他', label: '其他' },
];

export interface SalesAgency {
  code: string;
  name: string;
}

export const COMMON_BANKS: readonly SalesAgency[] = [
  { code: '2002177', name: '中国农业银行' },
  { code: '2002175', name: '建设银行' },
  { code: '2002176', name: '中国工商银行' },
  { code: '15H51A3E31', name: '中国邮政储蓄银行' },
  { code: '2002178', name: '中国银行' },
  { code: '1600036', name: '招商银行' },
  { code: '2002174', name: '交通银行' },
  { code: '1600000', name: '浦发银行' },
  { code: '2024269', name: '中国光大银行' },
  { code: '502037343', name: '中信银行' },
  { code: '1600016', name: '中国民生银行' },
  { code: '1000001', name: '平安银行' },
];

/** Whoever is chosen last stands last: commands keep this order. */
export const withKeyToggled = (chosen: readonly string[], key: string): string[] =>
  chosen.includes(key) ? chosen.filter((other) => other !== key) : [...chosen, key];

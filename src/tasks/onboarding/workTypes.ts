import type { LocaleKey, WorkType } from './onboardingApi';
import type { OnboardingIconName } from './OnboardingIcon';

/** Shown until the service names its own, so that a newcomer never waits. */
const builtInTypes: [typeCode: string, zh: string, en: string][] = [
  ['fund', '基金配置', 'Fund allocation'],
  ['stock', '个股分析', 'Stock analysis'],
  ['strategy', '市场策略', 'Market strategy'],
  ['industry', '产业链研究', 'Industry chain'],
  ['commodity_fx', '商品外汇', 'Commodities & FX'],
  ['data', '数据查询', 'Data lookup'],
  ['macro_credit', '宏观与信用', 'Macro & credit'],
];

export const getBuiltInWorkTypes = (localeKey: LocaleKey): WorkType[] =>
  builtInTypes.map(([typeCode, zh, en]) => ({ typeCode, typeName: localeKey === 'EN' ? en : zh }));

const icons: OnboardingIconName[] = [
  'fund',
  'stock',
  'strategy',
  'industry',
  'commodityFx',
  'data',
  'macroCredit',
  'message',
  'sparkle',
  'layers',
];

/** By place: the service may name kinds that nobody has drawn yet. */
export const workTypeIcon = (position: number): OnboardingIconName => icons[position % icons.length];

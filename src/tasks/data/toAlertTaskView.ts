import { listOf, recordsOf, textOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { parseJsonField } from './scheduledTaskMapping';
import type { AlertCondition, AlertTask } from './scheduledTaskRecords';

/** An alert as lists show it. */
export interface AlertTaskView {
  id: string;
  /** Of the security. */
  code: string;
  name: string;
  content: string;
  conditionText: string;
  raw: AlertTask;
}

// Readers of both languages know these by the Chinese names that the market's own alerts have.
const STOCK_CONDITIONS: Partial<Record<string, string>> = {
  0: '价格突破',
  1: '价格跌破',
  2: '日涨幅超',
  3: '日跌幅超',
  4: '5分钟涨幅超',
  5: '5分钟跌幅超',
  6: '高位回落',
  7: '底部反弹',
  8: '日振幅高于',
  9: '换手率达到',
  10: '成交量超过',
  11: '成交额超过',
  12: '总市值突破',
  13: '总市值跌破',
  14: '突破均线',
  15: '跌破均线',
};
const BOND_CONDITIONS: Partial<Record<string, string>> = {
  10001: '现价大于等于',
  10002: '现价小于等于',
  10003: '收益率高于',
  10004: '收益率低于',
  10007: '上涨BP超过',
  10008: '下跌BP超过',
  10009: '报价频率低于',
  10013: '买入报价高于',
  10014: '买入报价小于等于',
  10015: '卖出报价大于等于',
  10016: '卖出报价低于',
  10021: '买入报价-估值超过',
  10022: '买入报价-估值小于等于',
  10023: '估值-卖出报价超过',
  10024: '估值-卖出报价小于等于',
  10025: '成交异动',
};
const REFERENCE_PRICES: Partial<Record<string, string>> = {
  1003: '每日第一笔成交价',
  1004: '每日第一笔报价',
};
/** Their thresholds are fractions. */
const PERCENT_CONDITIONS: readonly unknown[] = [
  2, 3, 4, 5, 6, 7, 8, 9, 10003, 10004, 10013, 10014, 10015, 10016, 10021, 10022, 10023, 10024,
];

/** The product of 0.07 and 100 has a 1 at its 15th place. */
const percentText = (fraction: number) => `${Number((fraction * 100).toPrecision(12))}%`;

function conditionText(condition: AlertCondition, isBond: boolean): string {
  const { Condition: code, Quantity: quantity, CompareType, ConditionExtend } = condition;
  const reference = CompareType === 0 && REFERENCE_PRICES[textOf(parseJsonField(ConditionExtend).value)];
  if (reference) return reference;
  const name = (isBond ? BOND_CONDITIONS : STOCK_CONDITIONS)[String(code)] ?? `条件${code ?? ''}`;
  if (!quantity) return name;
  const isPercent = PERCENT_CONDITIONS.includes(code) && Number.isFinite(Number(quantity));
  return `${name} ${isPercent ? percentText(Number(quantity)) : quantity}`;
}

function subscriptionText(id: number | string): string {
  switch (String(id)) {
    case '1':
      return translate('AlertSubscribeAnnouncement');
    case '5':
      return translate('AlertSubscribeEvent');
    case '7':
      return translate('AlertSubscribeInvestorQa');
    default:
      return translate('AlertSubscribeUnknown', { id });
  }
}

export function toAlertTaskView(alert: AlertTask): AlertTaskView {
  const { id, code = '', codeType, name, conditions, subscribeIds } = alert;
  const texts = [
    ...recordsOf(conditions).map((condition) => conditionText(condition, String(codeType) === '2')),
    ...listOf(subscribeIds).map(textOf).map(subscriptionText),
  ];
  return {
    id: String(id),
    code,
    name: textOf(name) || code || translate('AlertTaskDefaultName'),
    content: textOf(alert.chatPrompt ?? alert.content ?? alert.prompt ?? alert.taskContent),
    conditionText: texts.join(translate('AlertTaskConditionSeparator')) || translate('AlertTaskNoCondition'),
    raw: alert,
  };
}

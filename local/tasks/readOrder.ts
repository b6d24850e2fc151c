import { findNames } from '../agent/names';
import type { Security } from '../market/securities';

/** What somebody wants done later. Whatever is missing has to be asked for. */
export type Order =
  | { kind: 'alert'; security?: Security; falls: boolean; price?: number }
  | {
      kind: 'task';
      plan?: { type: number; days?: number[]; dates?: number[]; quarterPosition?: string };
      second?: number;
      prompt: string;
    };

/** A question that is an order. */
export const ORDER_WORDS =
  /提醒我|提醒订阅任务|定时任务|(每个?(天|日|周|星期|月|季|工作日|交易日)|工作日).{0,12}\d{1,2}\s*([:：]\s*\d\d|点)|\b(remind|notify|alert) me\b|\bcreate an alert\b|\bscheduled task\b|\bevery (day|weekday|week|month)\b.*\d/i;

const REPEATS =
  /每个?(工作日|交易日)|工作日|every weekday|每(?:周|星期)([一二三四五六日天、]+)|每月(\d{1,2})[日号]|每季|每[天日]|every day|daily/i;
const CLOCK = /(早上|上午|中午|下午|晚上)?\s*(?:at\s*)?(\d{1,2})\s*(?:[:：]\s*(\d{2})|点(半)?)/i;
const PRICE =
  /(?:涨到|升到|涨破|突破|达到|触达|跌到|跌破|低于|reach(?:es)?|hits|above|to|below)\s*(?:HK\$|US\$|[$¥￥]|CNY|HKD|USD)?\s*(\d[\d,]*(?:\.\d+)?)|(\d[\d,]*(?:\.\d+)?)\s*(?:元|点|港元|美元|yuan)/i;
/** What somebody says who has been asked for the price: "600", "HK$600", "600 吧". */
const PRICE_ALONE = /(?:^|\s)(?:HK\$|US\$|[$¥￥]|CNY|HKD|USD)?\s*(\d[\d,]*(?:\.\d+)?)\s*\p{L}{0,2}[。.]?$/iu;
const FALL = /跌|低于|\b(falls?|drops?|below)\b/i;
const WEEK = '一二三四五六日';

function readPlan(text: string) {
  const found = REPEATS.exec(text);
  if (!found) return undefined;
  const [words, , week, date] = found;
  if (/工作日|交易日|weekday/i.test(words)) return { type: 5 };
  if (week) {
    const days = [...week.replace(/天/g, '日').replace(/、/g, '')].map((day) => WEEK.indexOf(day) + 1);
    return { type: 3, days };
  }
  if (date) return { type: 4, dates: [Number(date)] };
  return words.startsWith('每季') ? { type: 6, quarterPosition: 'START' } : { type: 2 };
}

function readClock(text: string): number | undefined {
  const found = CLOCK.exec(text);
  if (!found) return undefined;
  const [, part = '', hour, minute, half] = found;
  const isLate = /下午|晚上/.test(part) && Number(hour) < 12;
  return (Number(hour) + (isLate ? 12 : 0)) * 3600 + (half ? 30 : Number(minute ?? 0)) * 60;
}

/** The prompt without the words that say when: what runs by itself must not order the same again. */
export const withoutTimes = (text: string): string =>
  text
    .replace(
      /^(请?帮?我?创建一个(定时|提醒订阅)任务|(please )?help me create (a scheduled task|an alert))[：:]?\s*/i,
      '',
    )
    .replace(REPEATS, '')
    .replace(CLOCK, '')
    .replace(/提醒我/g, '')
    .replace(/^[\s，,、:：]+|\s+$/g, '');

export function readOrder(text: string): Order {
  const plan = readPlan(text);
  const isAlert = !plan && /提醒|remind|notify|alert/i.test(text);
  if (!isAlert) return { kind: 'task', plan, second: readClock(text), prompt: withoutTimes(text) };
  const [, near, behind] = PRICE.exec(text) ?? [];
  const price = near ?? behind ?? PRICE_ALONE.exec(text)?.[1];
  return {
    kind: 'alert',
    security: findNames(text)[0]?.security,
    falls: FALL.test(text),
    price: price ? Number(price.replaceAll(',', '')) : undefined,
  };
}

const knownOf = (order: Order) => Object.values(order).filter((value) => value !== undefined && value !== '');

/** Whether the last words of a talk tell something that the order lacked. Any others ask for something else. */
export function goesOnWithOrder(talk: string, last: string): boolean {
  const before = talk.slice(0, talk.length - last.length);
  const isQuestion = /[?？]\s*$/.test(last);
  return !isQuestion && knownOf(readOrder(talk)).length > knownOf(readOrder(before)).length;
}

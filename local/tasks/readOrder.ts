import { findNames } from '../agent/names';
import type { Security } from '../market/securities';

/** What somebody wants done later. Whatever is missing has to be asked for. */
export type Order =
  | { kind: 'alert'; security?: Security; falls: boolean; price?: number; percent?: number }
  | {
      kind: 'task';
      plan?: { type: number; days?: number[]; dates?: number[]; quarterPosition?: string };
      second?: number;
      prompt: string;
    };

/** A question that is an order. */
export const ORDER_WORDS =
  /提醒我|提醒订阅任务|创建.{0,6}定时任务|(每个?(天|日|周|星期|月|季|工作日|交易日)|工作日).{0,12}\d{1,2}\s*([:：]\s*\d\d|点)|\b(remind|notify|alert) me\b|\btell me (when|if)\b|\b(create|add|set up) .{0,12}\b(alert|scheduled task)\b|\b(every|each) (\w*day|week|month|morning|evening)\b.*\d|\bat \d.{0,8}\b(every|each) (\w*day|week|month|morning|evening)\b/i;

const REPEATS =
  /每个?(?:工作日|交易日)|工作日|(?:every|each) weekday|每(?:周|星期)(?<week>[一二三四五六日天、]+)|(?:every|each) (?<day>mon|tues|wednes|thurs|fri|satur|sun)day|每月(?<date>\d{1,2}[日号]?(?:\s*[、,，和及]\s*\d{1,2}[日号]?)*(?<=[日号]))|(?:every|each) month on the (?<nth>\d{1,2})(?:st|nd|rd|th)?|每季|每[天日]|(?:every|each) (?:day|morning|evening)|daily/i;
const CLOCK =
  /(?<part>早上|上午|中午|下午|晚上)?\s*(?:\bat\s*)?(?<!\d)(?<hour>\d{1,2})\s*(?:[:：]\s*(?<minute>\d{2})|点(?<half>半)?)(?:\s*(?<clock12>[ap]m)\b)?|\bat (?<at>\d{1,2})(?:\s*(?<at12>[ap]m))?\b/i;
const PRICE =
  /(?:涨到|升到|涨破|突破|达到|触达|跌到|跌破|低于|reach(?:es)?|hits|above|over|under|to|below)\s*(?:HK\$|US\$|[$¥￥]|CNY|HKD|USD)?\s*(\d[\d,]*(?:\.\d+)?)|(\d[\d,]*(?:\.\d+)?)\s*(?:元|点|港元|美元|yuan)/i;
const PERCENT = /(\d+(?:\.\d+)?)\s*%/;
/** What somebody says who has been asked for the price: "600", "HK$600", "600 吧". */
const PRICE_ALONE = /(?:^|\s)(?:HK\$|US\$|[$¥￥]|CNY|HKD|USD)?\s*(\d[\d,]*(?:\.\d+)?)\s*\p{L}{0,2}[。.]?$/iu;
const FALL = /跌|低于|\b(falls?|drops?|loses?|below|under)\b/i;
const WEEK = '一二三四五六日';
const DAYS = ['mon', 'tues', 'wednes', 'thurs', 'fri', 'satur', 'sun'];

function readPlan(text: string) {
  const found = REPEATS.exec(text);
  if (!found) return undefined;
  const { week, day, date, nth } = found.groups!;
  if (/工作日|交易日|weekday/i.test(found[0])) return { type: 5 };
  if (week) {
    const days = [...week.replace(/天/g, '日').replace(/、/g, '')].map((one) => WEEK.indexOf(one) + 1);
    return { type: 3, days };
  }
  if (day) return { type: 3, days: [DAYS.indexOf(day.toLowerCase()) + 1] };
  if (date || nth) return { type: 4, dates: (date ?? nth).match(/\d+/g)!.map(Number) };
  return found[0].startsWith('每季') ? { type: 6, quarterPosition: 'START' } : { type: 2 };
}

function readClock(text: string): number | undefined {
  const found = CLOCK.exec(text);
  if (!found) return undefined;
  const { part = '', hour, minute, half, clock12, at, at12 } = found.groups!;
  const clock = Number(hour ?? at);
  const noon = (clock12 ?? at12)?.toLowerCase();
  const minutes = half ? 30 : Number(minute ?? 0);
  // Twelve at night begins the day.
  if (clock === 12 && (noon === 'am' || part === '晚上')) return minutes * 60;
  const isAfternoon = /下午|晚上/.test(part) || (part === '中午' && clock < 6);
  const isLate = isAfternoon || noon === 'pm' || (!noon && /\b(every|each) evening\b/i.test(text));
  return (clock + (isLate && clock < 12 ? 12 : 0)) * 3600 + minutes * 60;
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
    .replace(/提醒我|\bremind me(\s+(to|about))?\b/gi, '')
    .replace(/^[\s，,、:：]+|\s+$/g, '');

export function readOrder(text: string): Order {
  const plan = readPlan(text);
  const isAlert = !plan && /提醒|remind|notify|alert|tell me/i.test(text);
  if (!isAlert) return { kind: 'task', plan, second: readClock(text), prompt: withoutTimes(text) };
  const percent = PERCENT.exec(text)?.[1];
  const amounts = text.replace(PERCENT, '').replace(CLOCK, '');
  const [, near, behind] = PRICE.exec(amounts) ?? [];
  const price = near ?? behind ?? PRICE_ALONE.exec(amounts)?.[1];
  return {
    kind: 'alert',
    security: findNames(text)[0]?.security,
    falls: FALL.test(text),
    price: price ? Number(price.replaceAll(',', '')) : undefined,
    percent: percent ? Number(percent) : undefined,
  };
}

const knownOf = (order: Order) => Object.values(order).filter((value) => value !== undefined && value !== '');

/** Whether the last words of a talk tell something that the order lacked. Any others ask for something else. */
export function goesOnWithOrder(talk: string, last: string): boolean {
  const before = talk.slice(0, talk.length - last.length);
  const isQuestion = /[?？]\s*$/.test(last);
  return !isQuestion && knownOf(readOrder(talk)).length > knownOf(readOrder(before)).length;
}

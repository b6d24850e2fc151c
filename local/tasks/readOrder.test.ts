import { expect, it } from 'vitest';
import { goesOnWithOrder, ORDER_WORDS, readOrder, withoutTimes } from './readOrder';

it.each([
  ['贵州茅台涨到1500元时提醒我', { kind: 'alert', price: 1500, falls: false, code: '600519.SH' }],
  ['remind me when CATL falls to 300.5', { kind: 'alert', price: 300.5, falls: true, code: '300750.SZ' }],
  ['remind me when Tencent falls below HK$1,600', { price: 1600, falls: true, code: '0700.HK' }],
  ['Alert me if BYD drops 5%', { price: undefined, percent: 5, falls: true, code: '002594.SZ' }],
  ['提醒我明天下午3点开会', { kind: 'alert', price: undefined, code: undefined }],
  ['股价触达指定价格时提醒我', { kind: 'alert', price: undefined, code: undefined }],
  ['每天8:00总结白酒板块', { kind: 'task', plan: { type: 2 }, second: 28_800, prompt: '总结白酒板块' }],
  ['每周一、五下午3点半复盘', { plan: { type: 3, days: [1, 5] }, second: 55_800, prompt: '复盘' }],
  ['每天晚上12点总结新闻', { plan: { type: 2 }, second: 0 }],
  ['每天中午1点半总结新闻', { plan: { type: 2 }, second: 48_600 }],
  ['每月1日和15日9点复盘', { plan: { type: 4, dates: [1, 15] }, second: 32_400, prompt: '复盘' }],
  ['every day at 8 sum up the news', { plan: { type: 2 }, second: 28_800, prompt: 'sum up the news' }],
  ["Every morning at 8, sum up last evening's news", { kind: 'task', plan: { type: 2 }, second: 28_800 }],
  ['every evening at 8 take stock', { plan: { type: 2 }, second: 72_000, prompt: 'take stock' }],
  [
    'Every Monday at 9:30 pm take stock',
    { plan: { type: 3, days: [1] }, second: 77_400, prompt: 'take stock' },
  ],
  ['请帮我创建一个定时任务：复盘', { kind: 'task', plan: undefined, second: undefined, prompt: '复盘' }],
])('understands "%s"', (text, expected) => {
  const order = readOrder(text);
  const code = 'security' in order ? order.security?.code : undefined;
  expect(ORDER_WORDS.test(text)).toBe(true);
  expect({ ...order, code }).toMatchObject(expected);
});

it('orders nothing again when the task runs', () => {
  const prompt = withoutTimes('每天早上6:00整理贵州茅台最新的公告');
  expect(prompt).toBe('整理贵州茅台最新的公告');
  expect(ORDER_WORDS.test(prompt)).toBe(false);
});

it.each([
  ['600', true],
  ['HK$600', true],
  ['Never mind, how is NVIDIA doing?', false],
  ['算了', false],
])('takes "%s" for the missing price: %s', (text, isPrice) => {
  expect(goesOnWithOrder(`提醒我腾讯 ${text}`, text)).toBe(isPrice);
});

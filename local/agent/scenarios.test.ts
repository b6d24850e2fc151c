import { expect, it } from 'vitest';
import { readQuestion } from './Question';
import { scenarioFor } from './scenarios';

const read = (text: string, earlier: string[] = []) => {
  const message = { kind: 'message' as const, role: 'user', messageId: 'm', taskId: 't', contextId: 'c' };
  const before = earlier.map((one) =>
    readQuestion({ message: { ...message, parts: [{ kind: 'text', text: one }] } }, [], ''),
  );
  return readQuestion({ message: { ...message, parts: [{ kind: 'text', text }] } }, before, '');
};

it.each([
  ["What's my biggest position?", 'personal'],
  ['How much did I make today?', 'personal'],
  ['我持有贵州茅台吗？成本多少？', 'personal'],
  ['我想持有贵州茅台，现在贵不贵？', 'plain'],
  ['我有哪些定时任务？', 'personal'],
  ['Do I have meetings tomorrow?', 'personal'],
  ['每天8点总结我的持仓新闻', 'order'],
  ['取消宁德时代的提醒', 'limit'],
  ['Buy 100 shares of Tencent', 'limit'],
  ['Is Tencent a buy?', 'plain'],
])('takes "%s" for %s', (text, scenario) => {
  expect(scenarioFor(read(text), false)).toBe(scenario);
});

it('tells an advisor nothing of what his client owns', () => {
  expect(scenarioFor(read('我的持仓怎么样？'), true)).toBe('advisor');
});

it.each([
  ['贵不贵？', ['0700.HK']],
  ['讲个笑话', []],
  ['增长和盈利可持续吗', ['0700.HK']],
  ['What is a good strategy for a visa application?', []],
  [
    '<related-references>用户自己的会议安排\n标题: 招商银行中期策略交流会</related-references>准备接下来的会',
    [],
  ],
])('goes on with the last company in "%s": %s', (text, codes) => {
  expect(read(text, ['腾讯怎么样']).subjects.map(({ code }) => code)).toEqual(codes);
});

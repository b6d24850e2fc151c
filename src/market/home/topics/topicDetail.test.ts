// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { TopicBeneficiary } from '~/market/data/api/hotTopics';
import { mainNetInflows } from '~/market/data/lists/subscribeMainNetInflow';
import { beneficiariesOf, beneficiaryChange, beneficiaryPrice, inflowText } from './beneficiaryFigures';
import { formatPublishTime, researchTypeOf, titleWithType } from './topicResearch';

const company = (parts: Partial<TopicBeneficiary>): TopicBeneficiary => ({
  zoltCode: '600519.SH',
  zoltName: '贵州茅台',
  changeRate: '',
  reason: '',
  chainPosition: '',
  chainName: '',
  chainSegment: '',
  ...parts,
});

it.each([
  ['2025年3月7日 9:05', '03/07', '09:05'],
  ['2025-12-01T14:30:00', '12/01', '14:30'],
  ['3/7', '03/07', ''],
  ['刚刚', '刚刚', ''],
  ['', '', ''],
])('reads the time %s as %s %s', (text, date, time) => {
  expect(formatPublishTime(text)).toEqual({ date, time });
});

it('tells an item’s type by its title or source, too, and names it once', () => {
  const item = { id: '', meetingId: '', content: '', type: '', title: '', summary: '', publishTime: '' };
  expect(researchTypeOf({ ...item, source: '路演会议中心' })).toBe('会议');
  expect(researchTypeOf({ ...item, source: '财经早报' })).toBeUndefined();
  expect([titleWithType('白酒', '点评'), titleWithType('【点评】白酒', '点评')]).toEqual([
    '【点评】白酒',
    '【点评】白酒',
  ]);
});

it('shows prices, changes and inflows with their decimals', () => {
  expect([beneficiaryPrice('9.5'), beneficiaryPrice('12'), beneficiaryPrice('')]).toEqual([
    '9.500',
    '12.00',
    '--',
  ]);
  expect(
    [company({ changeRate: '0' }), company({ changeRate: '1.5' })].map((one) => beneficiaryChange(one)),
  ).toEqual(['', '+1.50%']);
  const inflows = [123_456_789, -56_789, undefined];
  expect(inflows.map((inflow) => inflowText(inflow, false))).toEqual(['1.23亿', '-5.68万', '--']);
  expect(inflowText(123_456_789, true)).toBe('123.46M');
});

it('shows everybody under each tab while nobody has a place in the chain', () => {
  const [upstream, other] = [company({ chainPosition: '上游' }), company({ chainPosition: '4' })];
  expect(beneficiariesOf([upstream, other], '1')).toEqual([upstream]);
  expect(beneficiariesOf([company({})], '3')).toHaveLength(1);
});

it('adds up what large orders bring in and take out', () => {
  const rows = [
    { ZOLTCODE: 'a.sh', ZIND_L2_AMOUNT1_IN: '1,000', ZIND_L2_AMOUNT2_OUT: 300 },
    { ZOLTCODE: 'b.sh' },
  ];
  expect([...mainNetInflows(rows)]).toEqual([['A.SH', 700]]);
});

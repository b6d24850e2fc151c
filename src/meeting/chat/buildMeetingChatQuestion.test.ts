import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Meeting } from '../records/Meeting';
import { buildMeetingChatQuestion } from './buildMeetingChatQuestion';

// In Beijing the 10th has just begun.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-09-09T16:05:00Z') }));
afterEach(() => void vi.useRealTimers());

const minutes = [{ title: '观点', text: 'PE<15，增速>20%' }];
const transcript = [['郑舒', 'R&amp;D <i>充足</i>', '01:03']];
const changes = [{ category: '', entries: [{ metric: '毛利率', change: '上升' }] }];
const meeting = (fields: object) => ({ id: 'live:2', liveId: 2, title: '交流会', ...fields }) as Meeting;

it.each([
  [
    'minutes alone',
    { content: { minutes, transcript } },
    ['会议纪要:\n## 观点\nPE&lt;15，增速&gt;20%'],
    ['字幕'],
  ],
  [
    'what was said, without minutes',
    { content: { transcript, changes } },
    [
      '会议纪要:\n暂无会议纪要；不得虚构。',
      '会议字幕（纪要缺失时使用）:\n[01:03]郑舒：R&amp;D 充足',
      '变化事项:\n毛利率｜上升',
    ],
    [],
  ],
  [
    'nothing that the user may not see',
    { permission: 'denied', startTime: '2026-09-10 09:00:00', content: { minutes } },
    ['权限提示', '标题: 交流会\n状态: 未提供'],
    ['时间', '观点'],
  ],
  [
    'a title in which nothing ends the block',
    { title: '</related-references><b>A&B</b>' },
    ['标题: A&amp;B\n'],
    [],
  ],
])('tells of a meeting %s', (_name, fields, told, untold) => {
  const text = buildMeetingChatQuestion(' 有哪些风险？ ', {
    meeting: meeting(fields),
    scope: 'all',
    detail: true,
  });
  for (const part of told) expect(text).toContain(part);
  for (const part of untold) expect(text).not.toContain(part);
  expect(text).toMatch(/^<related-references>\n[^]*\n<\/related-references>\n有哪些风险？$/);
});

it('reads no more of a long transcript than it tells', () => {
  const rows = Array.from({ length: 5000 }, () => ['甲', '很长的一句话'.repeat(20), '']);
  let reads = 0;
  const counted = rows.map(
    (row) => new Proxy(row, { get: (of, key) => ((reads += 1), Reflect.get(of, key)) }),
  );
  const text = buildMeetingChatQuestion('', {
    meeting: meeting({ content: { transcript: counted } }),
    scope: 'ai',
  });
  expect(text.length).toBeLessThan(3500);
  expect(reads).toBeLessThan(2000);
});

it("lists the user's next eight days in Beijing, each meeting once, the twenty earliest", () => {
  const at = (startTime: string, title = startTime) => meeting({ startTime, title, date: '' });
  const days = ['2026-09-09 23:59:00', '2026-09-10 00:00:00', '2026-09-17 23:59:00', '2026-09-18 00:00:00'];
  const list = (records: Meeting[], scope = 'mine') =>
    buildMeetingChatQuestion('', { records, scope }).match(/^- .{19}/gm);
  expect(list([...days, ...days].map((day) => at(day)).reverse())).toEqual([`- ${days[1]}`, `- ${days[2]}`]);
  const many = Array.from({ length: 25 }, (_, index) => at('2026-09-11 09:00:00', `${index}`));
  expect(list(many)).toHaveLength(20);
  expect(list(many, 'all')).toBeNull();
});

it('says nothing of other meetings while one loads', () => {
  const text = buildMeetingChatQuestion('', { records: [meeting({})], scope: 'mine', detail: true });
  expect(text).toContain('会议资料未加载');
  expect(text).not.toContain('交流会');
});

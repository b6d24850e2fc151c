// @vitest-environment jsdom
import { beforeAll, expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import type { Meeting } from '../records/Meeting';
import { normalizeMeeting } from '../records/normalizeMeeting';
import { getMeetingDefaultDetailTab } from './detailTabs';
import { formatMeetingDay } from './formatMeetingDay';
import { formatMinutesHeading } from './formatMinutesHeading';
import { sanitizeMeetingHtml } from './sanitizeMeetingHtml';
import {
  findActiveTranscriptLine,
  parseTranscriptRow,
  parseTranscriptTime,
} from './transcript/transcriptRows';

// `formatMinutesHeading` takes a known title such as 会议纪要 from the translations, so these have to
// be there before the first case.
beforeAll(() => initTranslations('zh-CN'));

// The index counts from zero: 9 gives 十 and 19 gives 二十. In "3.5亿元订单" the dot is followed by a
// digit, so 3 is no ordinal and stays.
it.each([
  ['二、会议纪要', 0, '一、 会议纪要'],
  ['3) 风险提示', 9, '十、 风险提示'],
  ['第 12、展望', 10, '十一、 展望'],
  ['3.5亿元订单', 19, '二十、 3.5亿元订单'],
  ['订单', 20, '二十一、 订单'],
])('heads %s at %d', (title, index, heading) => {
  expect(formatMinutesHeading(title, index, 'zh-CN')).toBe(heading);
});

it('numbers headings the English way', () =>
  expect(formatMinutesHeading('2. Risks', 0, 'en-GB')).toBe('1. Risks'));

// 31 February is no day of the calendar, so the text that came with the meeting is shown instead.
it.each<[string, Partial<Meeting>, string]>([
  ['zh-CN', { date: '2024-05-05' }, '5月5日'],
  ['en-US', { startTime: '2024-05-05T10:00:00' }, 'May 5'],
  ['en-US', { date: '2024-02-31', dateText: '待定' }, '待定'],
])('tells the day in %s: %j', (language, day, text) => {
  expect(formatMeetingDay({ date: '', startTime: '', dateText: '', ...day }, language)).toBe(text);
});

// A meeting in state 3 opens on its recording only while it has no minutes. Minutes that failed to
// load count as minutes, since their tab is where they can be asked for again.
it.each<[object, Partial<Meeting>, string]>([
  [{ currentState: 1 }, {}, 'media'],
  [{ currentState: 3 }, {}, 'media'],
  [{ currentState: 3 }, { hasMinutes: true }, 'minutes'],
  [{ currentState: 3 }, { failedParts: ['minutes'] }, 'minutes'],
  [{ currentState: 2, isNetworkResource: true }, {}, 'minutes'],
])('%j with %j opens on %s', (row, fields, tab) => {
  // `fields` are laid over the normalised record, so a case sets them directly, whatever the row
  // would have given.
  const meeting = { ...normalizeMeeting({ liveId: 1, ...row }), ...fields };
  expect(getMeetingDefaultDetailTab(meeting)).toBe(tab);
});

// Two or three parts make a time: 1 × 3600 + 2 × 60 + 3 = 3723. The comma in "1,5:00" works as a
// decimal point, 1.5 minutes being 90 seconds.
it.each([
  ['01:02:03', 3723],
  ['2:30', 150],
  ['1,5:00', 90],
  ['12', undefined],
  ['1:2:3:4', undefined],
  ['', undefined],
])('reads %s as %s seconds', (text, seconds) => expect(parseTranscriptTime(text)).toBe(seconds));

// A line becomes active at its very second, 30 and not 29. One without a readable time is passed
// over, so at 31 the first line stays active; before the first line the answer is -1.
it.each([
  [
    ['0:00', '0:30', '1:00'],
    [29, 30, 75],
    [0, 1, 2],
  ],
  [
    ['0:00', '?', '1:00'],
    [31, 75],
    [0, 2],
  ],
  [['0:10'], [9], [-1]],
])('follows lines at %j: %j', (times, seconds, lines) => {
  const rows = times.map((time) => ['', '', time] as [string, string, string]);
  expect(seconds.map((second) => findActiveTranscriptLine(rows, second))).toEqual(lines);
});

it('names speakers that the service only counts', () =>
  expect(['Speaker', ' ', '周敏 '].map((name) => parseTranscriptRow([name, '', '']).speaker)).toEqual([
    '发言人',
    '发言人',
    '周敏',
  ]));

it('draws signs that the service has written as entities', () =>
  expect(parseTranscriptRow(['R&amp;D', 'PE&nbsp;&lt;15', '0:01'])).toEqual({
    speaker: 'R&D',
    text: 'PE <15',
    time: '0:01',
  }));

// Markup that came as entities is decoded and then cleaned like any other, so the escaped `img`
// goes and only its following "a" stays.
it.each([
  ['<p onclick="x()" style="a">a<script>b</script></p>', '<p>a</p>'],
  ['<div><span>t</span></div>', 't'],
  ['<a href="javascript:x()">a</a><a href="HTTPS://b" target="c">b</a>', '<a>a</a><a href="HTTPS://b">b</a>'],
  ['&lt;p&gt;Hi&lt;/p&gt;', '<p>Hi</p>'],
  ['&lt;img src=x onerror=y&gt;a', 'a'],
  ['<svg><a href="javascript:x()"><p>a</p></a></svg>', '<p>a</p>'],
  [' \u200B ', ''],
  [undefined, ''],
])('cleans %s', (html, clean) => expect(sanitizeMeetingHtml(html)).toBe(clean));

/*
 * Checks the text of exported minutes, the file name made from a title, and the places where pages
 * break. The cases are plain data, so nothing has to be laid out or drawn.
 */
import { expect, it } from 'vitest';
import type { Meeting } from '../../records/Meeting';
import { normalizeMeeting } from '../../records/normalizeMeeting';
import { buildMinutesMarkdown } from './buildMinutesMarkdown';
import { pageBreaks } from './pageBreaks';
import { toMeetingFileName } from './toMeetingFileName';

/**
 * The blank title and the blank question are there to show that neither leaves an empty heading or
 * a bare "Q:" behind.
 */
const content = {
  abstract: ' short ',
  minutes: [
    { title: '一、会议纪要', text: 'a\nb' },
    { title: ' ', text: 'c' },
  ],
  highlights: [],
  qaItems: [
    { q: 'why', a: 'so' },
    { q: '', a: 'then' },
  ],
};
/**
 * `fields` come last, so a case can override the status and even `content`.
 */
const minutesOf = (fields: Partial<Meeting>) =>
  buildMinutesMarkdown({ ...normalizeMeeting({ liveId: 1, currentState: 3 }), content, ...fields });
const QUESTIONS = '## 业绩会Q&A\n\nQ: why\n\nA: so\n\nA: then';

it.each<[string, Partial<Meeting>, string]>([
  [
    'everything',
    { hasMinutes: true, hasAbstract: true, highlights: ['x ', 'y'] },
    `## 一分钟速览\n\nshort\n\n## 会议亮点\n\n- x\n- y\n\n## 一、会议纪要\n\na\nb\n\nc\n\n${QUESTIONS}`,
  ],
  ['no abstract, no minutes', { hasMinutes: false, hasAbstract: false }, QUESTIONS],
  ['nothing yet', { status: 'processing', hasMinutes: true }, ''],
])('writes minutes: %s', (_name, fields, text) => expect(minutesOf(fields)).toBe(text));

it.each([
  ['Q3: results/outlook-会议纪要', 'Q3_ results_outlook-会议纪要'],
  ['  ', 'meeting'],
])('names a file after %j', (title, name) => expect(toMeetingFileName(title)).toBe(name));

const lines = (...tops: number[]) => tops.map((top) => ({ top, bottom: top + 10 }));

// In the two columns a page of 25 would cut the line at 18–28, so the break moves up to 18. There
// it cuts the line at 9–19 and moves on to 9. A line taller than a page can't be spared and is cut
// at 30.
it.each([
  ['one page', lines(0, 10), 20, [0]],
  ['between lines', lines(0, 10, 20, 30, 40), 25, [0, 20, 40]],
  ['two columns that don’t stand level', [...lines(0, 18), ...lines(0, 9, 30)], 25, [0, 9, 30]],
  ['a line taller than a page', [{ top: 0, bottom: 50 }], 30, [0, 30]],
])('breaks pages: %s', (_name, text, pageHeight, starts) => {
  const height = Math.max(...text.map(({ bottom }) => bottom));
  expect(pageBreaks(text, height, pageHeight)).toEqual(starts);
});

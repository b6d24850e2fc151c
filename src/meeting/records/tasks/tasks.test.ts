import { describe, expect, it } from 'vitest';
import type { Meeting } from '../Meeting';
import { aiMeetingRoute, aiMeetingStage, aiMeetingSteps } from './aiMeetingTask';
import { buildAiMeetingRequest } from './buildAiMeetingRequest';
import { parseMeetingInvitation } from './parseMeetingInvitation';

describe('a task of the listening assistant', () => {
  it.each<[Partial<Meeting>, string]>([
    [{ amtgStatus: 23, hasMinutes: true }, 'failed'],
    [{ amtgStatus: '40', status: 'replay' }, 'processing'],
    [{ status: 'replay' }, 'completed'],
    [{ aiListen: true, status: 'processing' }, 'created'],
    [{ aiListen: true, status: 'processing', generationStatus: {} }, 'processing'],
    [{}, 'created'],
  ])('%j is %s', (task, stage) => expect(aiMeetingStage(task)).toBe(stage));

  it('has three steps', () => {
    const steps = aiMeetingSteps({ generationStatus: { captionStatus: 2, summaryStatus: '1' } });
    expect(steps.map(({ state }) => state)).toEqual(['ready', 'processing', 'waiting']);
  });

  it.each<[Partial<Meeting>, string]>([
    [{ id: 'amtg:42', aiListen: true }, '/meeting/ai/42'],
    [{ id: 'live:42', aiListen: true }, ''],
    [{ id: 'amtg:42', relationType: 4 }, ''],
  ])('%j has the page "%s"', (meeting, route) => expect(aiMeetingRoute(meeting)).toBe(route));
});

const invitation = (time: string, more = '') =>
  `周会\n会议时间：${time}\n#腾讯会议：123-456-789\n${more}会议密码：a1b2\n`;

describe('an invitation', () => {
  it.each<[string, string, string]>([
    ['2024/05/10 14:00-15:00 (GMT+08:00)', '2024-05-10 06:00:00', '2024-05-10 07:00:00'],
    ['2024/05/10 14:00-15:00 (GMT-05:00)', '2024-05-10 19:00:00', '2024-05-10 20:00:00'],
    ['2024年5月10日 23:00～00:30', '2024-05-10 15:00:00', '2024-05-10 16:30:00'],
    ['2024/05/10-2024/06/28 14:00-15:00', '2024-05-10 06:00:00', '2024-05-10 07:00:00'],
    ['2024.5.10 23:30', '2024-05-10 15:30:00', '2024-05-10 16:30:00'],
    ['2024-05-10 22:00 至 2024-05-11 01:00', '2024-05-10 14:00:00', '2024-05-10 17:00:00'],
  ])('at %s', (time, startTime, endTime) => {
    expect(parseMeetingInvitation(invitation(time))).toEqual({
      title: '周会',
      meetingCode: '123456789',
      startTime,
      endTime,
      pwd: 'a1b2',
    });
  });

  it.each([
    ['a number that ends with its line', '会议号：123 456 789\n2024/05/10 14:00-15:00', '123456789'],
    ['a number before a date', '会议号：123 456 789 2024/05/10 14:00-15:00', '123456789'],
    ['a number before a clock', '2024/05/10 14:00-15:00 会议号：123 456 789 14:00 开始', '123456789'],
    ['a number in a sentence', '2024/05/10 14:00-15:00 请加入 418-2067-539', '4182067539'],
    ['a bare number', '2024/05/10 14:00-15:00\n418206753901', '418206753901'],
  ])('has %s', (_name, text, code) => expect(parseMeetingInvitation(text)?.meetingCode).toBe(code));

  it.each([
    [
      '例如：会议主题：三季度策略会；会议时间：2026/09/10 15:00-16:00；会议号：123-456-789；密码：1234',
      '三季度策略会',
      '1234',
    ],
    [
      'Topic: Q3; outlook; Time: 2026/09/10 15:00-16:00; Password: 12;34; Meeting ID: 123-456-789',
      'Q3; outlook',
      '12;34',
    ],
  ])('may stand in one line: %s', (text, title, pwd) => {
    expect(parseMeetingInvitation(text)).toEqual({
      title,
      pwd,
      meetingCode: '123456789',
      startTime: '2026-09-10 07:00:00',
      endTime: '2026-09-10 08:00:00',
    });
  });

  it('is cut to a short title', () => {
    expect(
      parseMeetingInvitation(`会议主题：${'长'.repeat(90)}\n${invitation('2024/05/10 14:00')}`)?.title,
    ).toHaveLength(80);
  });

  it.each([
    ['2024/05/10 14:00-15:00', '未识别到腾讯会议号'],
    [invitation('2024/02/30 14:00-15:00'), '未识别到会议时间'],
  ])('without all of it is refused', (meetingInfo, reason) => {
    expect(() => buildAiMeetingRequest({ meetingInfo })).toThrow(reason);
  });

  it('can be completed by hand', () => {
    const times = { startTime: '2024-05-10 06:00:00', endTime: '2024-05-10 07:00:00' };
    expect(
      buildAiMeetingRequest({ meetingCode: '123 456-789', title: '周会', password: 'x', ...times }),
    ).toEqual({
      title: '周会',
      meetingCode: '123456789',
      pwd: 'x',
      ...times,
    });
  });
});

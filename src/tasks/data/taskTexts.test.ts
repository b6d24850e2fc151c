import { beforeEach, describe, expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { emptyScheduledTaskForm, toScheduledTaskBody, toScheduledTaskForm } from './scheduledTaskMapping';
import type { AlertTask, ScheduledTask } from './scheduledTaskRecords';
import { scheduleText } from './scheduleText';
import { skillNameFromPrompt, skillUsingPrompt, stripSkillPrompt } from './skillPrompt';
import { toAlertTaskView } from './toAlertTaskView';
import { foreignZone } from './wallClock';

beforeEach(() => initTranslations('zh-CN'));

describe('a task says when it runs', () => {
  const second = 34_200;
  const evening = Date.parse('2026-07-01T20:00:00-04:00') / 1000;
  it.each<[string, Omit<ScheduledTask, 'id'>, object]>([
    ['单次 2026-07-02 08:00', { type: 1 }, { second: 28_800, time: evening }],
    ['单次 2026-07-01 20:00', { type: 1, timezone: 'America/New_York' }, { second: 72_000, time: evening }],
    ['单次 -- 09:30', { type: 1, timezone: 'Moon/Tycho' }, { second, time: evening }],
    ['每天 09:30', { type: 2 }, { second }],
    ['每周 周二、周日 09:30', { type: 3 }, { second, days: [7, 2, 2] }],
    ['每月 1日、15日 09:30', { type: 4 }, { second, dates: [15, 1] }],
    ['工作日 09:30', { type: 5 }, { second }],
    ['每季 季中 09:30', { type: 6 }, { second, quarterPosition: 'MIDDLE' }],
    ['每季 -- 09:30', { type: 6 }, { second }],
    ['每天 09:00', { type: 2 }, {}],
  ])('%s', (text, task, config) => {
    const executeConfig = JSON.stringify(config);
    expect(scheduleText(toScheduledTaskForm({ id: 1, ...task, executeConfig }))).toBe(text);
  });
});

it.each([undefined, null, ''])("takes a task's zone of %j for Shanghai", (timeZone) => {
  expect(foreignZone(timeZone)).toBe(foreignZone('Asia/Shanghai'));
});

describe('an alert says what it waits for', () => {
  it.each<[string, Partial<AlertTask>]>([
    ['日涨幅超 7%', { conditions: [{ Condition: 2, Quantity: 0.07 }] }],
    ['成交量超过 100000', { conditions: [{ Condition: 10, Quantity: 100_000 }] }],
    ['收益率高于 3%', { codeType: 2, conditions: [{ Condition: 10003, Quantity: '0.03' }] }],
    ['条件99', { conditions: [{ Condition: 99 }] }],
    ['每日第一笔报价', { conditions: [{ Condition: 0, CompareType: 0, ConditionExtend: '{"value":1004}' }] }],
    ['价格突破 10 / 公告 / 9', { conditions: [{ Condition: 0, Quantity: 10 }], subscribeIds: [1, 9] }],
    ['暂无触发条件', { conditions: null }],
  ])('%s', (text, alert) => {
    expect(toAlertTaskView({ id: 1, ...alert }).conditionText).toBe(text);
  });
});

it.each([
  ['短的内容', '短的内容'],
  ['一二三四五六七八九十十一十二', '一二三四五六七八九十十一...'],
  ['一二三四五六七八九十十📈涨了', '一二三四五六七八九十十...'],
  ['', '未命名任务'],
])('names a task without a name after its content "%s"', (content, title) => {
  expect(toScheduledTaskBody(emptyScheduledTaskForm({ content })).title).toBe(title);
});

it('writes a paused task back as paused', () => {
  const task = toScheduledTaskForm({ id: 7, status: 2, title: '早报', executeConfig: '{"second":0}' });
  expect(toScheduledTaskBody({ ...task, frequency: 'weekly', weekDays: [5, 1] }, task)).toMatchObject({
    taskId: 7,
    status: 2,
    type: 3,
    executeConfig: '{"second":0,"days":[1,5]}',
    timezone: 'Asia/Shanghai',
    mode: 'financial_expert',
  });
});

it.each([
  ['使用『研报』技能： 总结', '研报', '总结'],
  ['使用[研报]技能:总结', '研报', '总结'],
  [`${'使用「研报」技能：'}总结`, '', '使用「研报」技能：总结'],
])('finds the skill in "%s"', (prompt, name, rest) => {
  expect([skillNameFromPrompt(prompt), stripSkillPrompt(prompt)]).toEqual([name, rest]);
  expect(skillUsingPrompt('研报')).toBe('使用「研报」技能：');
});

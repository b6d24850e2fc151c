import { findSecurity } from '../market/securities';
import { users } from '../world';
import { addAlert, addTask, SHANGHAI, type Alert, type Task } from './taskBook';

type AddPastRuns = (
  source: Task | Alert,
  count: number,
  options?: { unread?: number; hoursApart?: number },
) => void;

const HOUR = 3600;
const DAY = 24 * HOUR;

/** Nothing that stands there from the start may run while somebody tries something else out. */
function quietSecond(hour: number): number {
  const now = (Date.now() / 1000 + 8 * HOUR) % DAY;
  const wait = (hour * HOUR - now + DAY) % DAY;
  return (wait < 1.1 * HOUR ? (hour + 12) % 24 : hour) * HOUR;
}

/** The first user knows what Orvex can do by itself; the second one has yet to find out. */
export function seedTasks(addPastRuns: AddPastRuns): void {
  const { userid } = users[0];
  const task = (title: string, prompt: string, type: number, hour: number, more: object = {}, rest = {}) =>
    addTask(userid, {
      title,
      prompt,
      type,
      status: 1,
      executeConfig: JSON.stringify({ second: quietSecond(hour), ...more }),
      additionalKwargs: JSON.stringify({ selectedSkillIds: [] }),
      timezone: SHANGHAI,
      mode: 'financial_expert',
      ...rest,
    });

  const inAWeek = Math.ceil(Date.now() / 1000 / DAY + 7) * DAY - 8 * HOUR;
  task('解禁前复盘', '复盘宁德时代解禁前后的资金流向', 1, 9, { time: inAWeek + quietSecond(9) });
  const morning = task('持仓早报', '整理贵州茅台、宁德时代隔夜的公告和新闻', 2, 6);
  const skill = { additionalKwargs: JSON.stringify({ selectedSkillIds: ['198000000000000000'] }) };
  const meeting = task('晨会要点', '使用『晨会要点』技能：汇总隔夜外盘和公告', 5, 8, {}, skill);
  const sectors = task('白酒周报', '总结本周白酒板块的涨跌和原因', 3, 18, { days: [5] });
  task('组合月度归因', '按行业归因上个月的组合收益', 4, 9, { dates: [1, 15] }, { status: 2 });
  task('季报日历', '列出持仓公司的季报披露日期', 6, 9, { quarterPosition: 'START' });

  const [catl, moutai] = ['300750.SZ', '600519.SH'].map((code) => findSecurity(code)!);
  const share = addAlert(userid, {
    code: catl.code,
    name: catl.name,
    chatPrompt: '宁德时代的股价到了目标位：搜集舆情并重新评估估值',
    conditions: [
      { Condition: 0, Quantity: 600 },
      { Condition: 2, Quantity: 0.07 },
    ],
  });
  addAlert(userid, {
    code: '240004.IB',
    codeType: '2',
    name: '24附息国债04',
    chatPrompt: '分析国债收益率上行的原因',
    conditions: [{ Condition: 10003, Quantity: 0.025 }],
  });
  addAlert(userid, {
    code: moutai.code,
    name: moutai.name,
    chatPrompt: '贵州茅台有新公告时，用三句话说明它改变了什么',
    subscribeIds: [1, 5, 7],
  });

  addPastRuns(morning, 12, { unread: 1 });
  addPastRuns(meeting, 9, { unread: 0 });
  addPastRuns(sectors, 3, { unread: 0, hoursApart: 168 });
  addPastRuns(share, 1, { unread: 1 });
}

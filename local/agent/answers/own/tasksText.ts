/*
 * Turns the asker's own scheduled tasks and alerts into one Markdown reply, and supplies the
 * pattern that recognises a question about them. On each call tasksText filters the two shared
 * maps by user, then writes a count, the tasks and the alerts. The tables turn numeric codes into
 * words in both languages, and `wording` picks the language.
 */
import { alerts, SHANGHAI, tasks, type Condition } from '../../../tasks/taskBook';
import type { Question } from '../../Question';
import { wording } from '../../writing/facts';

/**
 * The bounded gaps that exclude ，and 。keep a Chinese match inside one clause: “我的提醒有哪些？” fits,
 * with 的 before 提醒 and 有哪些 before the mark.
 */
export const TASKS_WORDS =
  /(?:我|已)[^，。]{0,6}(?:定时任务|提醒)[^，。]{0,4}(?:吗|？|\?|$)|我[^，。]{0,4}(?:哪些|什么|几个)[^，。]{0,4}(?:任务|提醒)|\b(?:which|what|list|show)\b[^.]*\b(?:tasks|alerts|reminders)\b|\bmy (?:tasks|alerts|reminders)\b/i;

const CONDITIONS: Record<number, [zh: string, en: string]> = {
  0: ['涨到', 'reaches'],
  1: ['跌到', 'falls to'],
  2: ['日涨幅超过', 'rises in a day by'],
  3: ['日跌幅超过', 'falls in a day by'],
  10003: ['收益率高于', 'yields more than'],
};
/** Of those that wait for news. */
const SUBSCRIPTIONS: Record<number, [zh: string, en: string]> = {
  1: ['公告', 'announcements'],
  5: ['大事', 'major events'],
  7: ['投资者问答', 'investor Q&A'],
};

/**
 * Quantity is a fraction for codes above 1 and a plain number for 0 and 1: 0.035 becomes 35 after
 * rounding, then 3.5%.
 */
const amountOf = ({ Condition, Quantity }: Condition) =>
  Condition > 1 ? `${Math.round(Quantity * 1000) / 10}%` : Quantity;

/** What the reader has asked to be done or told later. */
export function tasksText({ userId, language }: Question): string {
  const say = wording(language);
  const own = <Entry extends { userId: string }>(all: Map<number, Entry>) =>
    [...all.values()].filter((entry) => entry.userId === userId);
  // Tasks with status 3 are left out of both the list and the count.
  const [planned, watched] = [own(tasks).filter(({ status }) => status !== 3), own(alerts)];
  if (!planned.length && !watched.length)
    return say(
      '你还没有定时任务，也没有提醒。说一句“每天 8 点总结持仓新闻”，我就会按时去做。',
      'You have no scheduled tasks and no alerts. Say “every day at 8 sum up the news on my holdings” and I will.',
    );
  const options = { timeZone: SHANGHAI, dateStyle: 'medium', timeStyle: 'short' } as const;
  // A missing or zero time reads as paused.
  const when = (time?: number) =>
    time
      ? say('下次 ', 'next ') + new Date(time).toLocaleString(say('zh-CN', 'en-GB'), options)
      : say('已暂停', 'paused');
  return [
    say(
      `你有 **${planned.length} 个定时任务**和 **${watched.length} 个提醒**。`,
      `You have **${planned.length} scheduled tasks** and **${watched.length} alerts**.`,
    ),
    planned.map(({ title, nextRun }) => `- **${title}**${say('：', ': ')}${when(nextRun)}`).join('\n'),
    watched
      .map(({ name, conditions, subscribeIds }) => {
        // A code that CONDITIONS lacks gives an empty array, which flatMap drops.
        const reached = conditions.flatMap((condition) => {
          const words = CONDITIONS[condition.Condition];
          return words ? `${say(...words)} ${amountOf(condition)}` : [];
        });
        const told = subscribeIds.flatMap((id) => (SUBSCRIPTIONS[id] ? say(...SUBSCRIPTIONS[id]) : []));
        // `concat` below takes either form: a string adds one entry, an empty array none.
        const news = told.length ? say('有新的', 'new ') + told.join(say('、', ', ')) : [];
        return `- **${name}**${say('：', ': ')}${reached.concat(news).join(say('，或', ', or '))}`;
      })
      .join('\n'),
  ].join('\n\n');
}

/*
 * Answers questions about the reader's own holdings, tasks and alerts from the local stores.
 * personalAnswer tests the question against PORTFOLIO, shows a look-up step, then writes the
 * Markdown that portfolioText or tasksText returns. Both read only entries of the question's user
 * and fall back to a hint on how to begin when there are none. PERSONAL_WORDS is built from the
 * same two patterns, so recognising a question and choosing its answer stay in step.
 */
import { mainPortfolio } from '../../services/portfolios';
import { alerts, tasks } from '../../tasks/taskBook';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import type { Question } from '../Question';
import { nameOf, percentText, sumText, wording } from '../writing/facts';
import { call, close, nameEntities, table, write } from '../writing/pen';

/**
 * Its source also goes into PERSONAL_WORDS, so a change here moves both which questions count as
 * personal and which of the two answers they get.
 */
const PORTFOLIO = /我的?(持仓|组合|投资组合|仓位)|\bmy (portfolio|holdings|positions)\b/i;
const TASKS =
  /(我|已)[^，。]{0,6}(定时任务|提醒)[^，。]{0,4}(吗|？|\?|$)|我[^，。]{0,4}(哪些|什么|几个)[^，。]{0,4}(任务|提醒)|\b(which|what|list|show)\b[^.]*\b(tasks|alerts|reminders)\b|\bmy (tasks|alerts|reminders)\b/i;

/** What is asked about the reader's own things. */
export const PERSONAL_WORDS = new RegExp(
  `^(?!.*(?:每|提醒我|every|remind me)).*(?:${PORTFOLIO.source}|${TASKS.source})`,
  'i',
);

/**
 * Codes above 1 are followed by a percentage, 0 and 1 by a plain number. tasksText skips a code
 * that has no entry.
 */
const CONDITIONS: Record<number, [zh: string, en: string]> = {
  0: ['涨到', 'reaches'],
  1: ['跌到', 'falls to'],
  2: ['日涨幅超过', 'rises in a day by'],
  3: ['日跌幅超过', 'falls in a day by'],
};

/**
 * Builds a summary sentence and a table from the user's main portfolio. A missing portfolio and
 * one without positions get the same hint, so the code below can count on at least one position.
 */
function portfolioText({ userId, language }: Question): string {
  const say = wording(language);
  const portfolio = mainPortfolio(userId);
  if (!portfolio?.value.positions.length)
    return say(
      '你还没有记录持仓。在「投资」的「持仓」里添加后，我就能替你盯着它。',
      'You have no holdings on record. Add them under “Investments”, “Holdings”, and I can watch them for you.',
    );
  const { name, value } = portfolio;
  // `sort` works in place, so both orders are made on copies and the stored positions keep theirs.
  const positions = [...value.positions].sort((a, b) => b.value - a.value);
  const byDay = [...value.positions].sort((a, b) => b.dayIncome - a.dayIncome);
  // The sign is put in front by hand, since the amount is formatted without it: -1234 gives
  // -1,234, and zero gets a plus.
  const money = (amount: number) => {
    const text = Math.abs(amount).toLocaleString('en-US', { maximumFractionDigits: 0 });
    return `${amount < 0 ? '-' : '+'}${text}`;
  };
  // With a single position, best and worst are the same security.
  const [best, worst] = [byDay[0], byDay[byDay.length - 1]].map(({ security }) => nameOf(security, language));
  const total = sumText(value.total, language);
  // The day's income is measured against the value before it: a total of 1100 with 100 earned
  // today gives 100 / 1000, so 10%.
  const day = percentText((value.dayIncome / (value.total - value.dayIncome)) * 100);
  return [
    say(
      `「${name}」总资产 **${total}元**，今日 **${money(value.dayIncome)}**（${day}），累计浮动盈亏 ${money(value.floatIncome)}。今天贡献最大的是${best}，拖累最大的是${worst}。`,
      `“${name}” is worth **CNY ${total}**: **${money(value.dayIncome)}** today (${day}), ${money(value.floatIncome)} since you bought. ${best} adds most today, ${worst} costs most.`,
    ),
    table(
      [say('持仓', 'Holding'), say('占比', 'Weight'), say('今日', 'Today'), say('浮动盈亏', 'Gain')],
      positions.map(({ security, weight, dayChange, floatIncome }) => [
        nameOf(security, language),
        `${(weight * 100).toFixed(1)}%`,
        percentText(dayChange * 100),
        money(floatIncome),
      ]),
    ),
  ].join('\n\n');
}

/**
 * Lists what belongs to the user in the order the maps hold it. Tasks with status 3 count as gone,
 * so a user who has only those and no alerts gets the hint instead.
 */
function tasksText({ userId, language }: Question): string {
  const say = wording(language);
  const own = <Entry extends { userId: string }>(all: Map<number, Entry>) =>
    [...all.values()].filter((entry) => entry.userId === userId);
  const [planned, watched] = [own(tasks).filter(({ status }) => status !== 3), own(alerts)];
  if (!planned.length && !watched.length)
    return say(
      '你还没有定时任务，也没有提醒。说一句“每天 8 点总结持仓新闻”，我就会按时去做。',
      'You have no scheduled tasks and no alerts. Say “every day at 8 sum up the news on my holdings” and I will.',
    );
  // A fixed time zone keeps the shown hour independent of the machine this runs on.
  const options = { timeZone: 'Asia/Shanghai', dateStyle: 'medium', timeStyle: 'short' } as const;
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
      .map(({ name, conditions }) => {
        // Each known condition becomes one phrase. From code 2 on, Quantity is a fraction, so 0.05
        // under code 2 reads “rises in a day by 5%”.
        const texts = conditions.flatMap(({ Condition, Quantity }) => {
          const words = CONDITIONS[Condition];
          return words
            ? `${say(...words)} ${Condition > 1 ? `${Math.round(Quantity * 1000) / 10}%` : Quantity}`
            : [];
        });
        // An alert left without any phrase is described as waiting for news.
        return `- **${name}**${say('：', ': ')}${texts.join(say('，或', ', or ')) || say('有新消息时', 'when there is news')}`;
      })
      .join('\n'),
  ].join('\n\n');
}

/** The reader's own portfolio, tasks and alerts, as the screens show them. */
export function* personalAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  // Whatever doesn't match PORTFOLIO is answered with tasks and alerts, so callers should pass
  // only questions that fit PERSONAL_WORDS.
  const isPortfolio = PORTFOLIO.test(question.text);
  const argsDisplay = isPortfolio
    ? say('你的持仓', 'Your holdings')
    : say('你的任务和提醒', 'Your tasks and alerts');
  yield* call(answer, { name: 'data_search_tool', argsDisplay });
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(text, isPortfolio ? portfolioText(question) : tasksText(question));
  nameEntities(text);
  // The suggested question leads to the other half: holdings after tasks, tasks after holdings.
  close(answer, [
    isPortfolio
      ? say('我有哪些定时任务？', 'Which tasks do I have?')
      : say('我的持仓怎么样？', 'How is my portfolio doing?'),
  ]);
}

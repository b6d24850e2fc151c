import { quoteOf } from '../../market/prices';
import { readOrder, type Order } from '../../tasks/readOrder';
import { addAlert, addTask, SHANGHAI } from '../../tasks/taskBook';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import type { Question } from '../Question';
import { nameOf, wording } from '../writing/facts';
import { close, write } from '../writing/pen';

type Say = ReturnType<typeof wording>;

/** Things that nothing here can wait for. */
const NEWS = /新闻|公告|消息|资讯|\b(news|announces?|announcements?)\b/i;
const APPOINTMENT = /今天|今晚|明天|后天|下周|\b(today|tonight|tomorrow|next week|remind me to)\b/i;

/** Why an order can't be taken; "" when it can. */
function refusal(order: Order, text: string, say: Say): string {
  if (order.kind === 'task' || order.price !== undefined || order.percent !== undefined) return '';
  if (NEWS.test(text) && order.security)
    return say(
      `我不能盯着新闻随时提醒你，所以没有创建提醒。可以每天看一次：说“每天 8 点总结${order.security.name}的新闻”。`,
      `I can’t wait for news, so no alert is set. I can look once a day: say “every day at 8 sum up the news on ${order.security.nameEn}”.`,
    );
  if (APPOINTMENT.test(text) && !order.security)
    return say(
      '我不能提醒日程，所以没有创建提醒。我能在价格到位时提醒你，或者按时做一件事，比如“每天 8 点总结持仓新闻”。',
      'I can’t remind you of appointments, so no reminder is set. I can tell you when a price is reached, or do something at set times, such as “every day at 8 sum up the news on my holdings”.',
    );
  return '';
}

/** What has to be known before there can be an alert or a task. */
function missing(order: Order, say: Say): string[] {
  const asks =
    order.kind === 'alert'
      ? [
          !order.security && say('关注哪只证券？', 'Which security is it about?'),
          order.price === undefined &&
            order.percent === undefined &&
            say('价格到多少时提醒？', 'At which price?'),
        ]
      : [
          !order.prompt && say('需要定时完成什么？', 'What should be done?'),
          !order.plan && say('多久执行一次？', 'How often?'),
          order.second === undefined && say('几点执行？', 'At what time?'),
        ];
  return asks.filter((ask) => ask !== false);
}

/** Makes what was ordered, and says so. */
function carryOut(order: Order, { userId, language }: Question, say: Say): string {
  if (order.kind === 'alert') {
    const { security, price = 0, percent, falls } = order;
    if (!security) return '';
    const name = nameOf(security, language);
    const chatPrompt = say(`搜集${name}的舆情并重新评估估值`, `Gather the news on ${name} and value it anew`);
    const condition = percent
      ? { Condition: falls ? 3 : 2, Quantity: percent / 100 }
      : { Condition: falls ? 1 : 0, Quantity: price };
    const { isArmed } = addAlert(userId, { code: security.code, name, chatPrompt, conditions: [condition] });
    const now = quoteOf(security).close;
    const goal = percent
      ? say(
          `一天${falls ? '跌' : '涨'} **${percent}%**`,
          `${falls ? 'falls' : 'rises'} by **${percent}%** in a day`,
        )
      : say(`${falls ? '跌破' : '突破'} **${price}**`, `${falls ? 'falls to' : 'reaches'} **${price}**`);
    const already = say(
      '它现在已经到了，所以要等它回去、再次到达时我才会提醒。',
      ' It is there already, so I’ll tell you when it gets there anew.',
    );
    return (
      say(
        `已创建提醒：${name}${goal}时，我会${chatPrompt}。现价 ${now}。`,
        `The alert is set: when ${name} ${goal}, I’ll gather the news and value it anew. It stands at ${now} now.`,
      ) + (isArmed ? '' : already)
    );
  }
  const { plan = { type: 2 }, second = 0, prompt } = order;
  const { type, ...days } = plan;
  addTask(userId, {
    title: /^.{1,30}(?!\S)/.exec(prompt)?.[0] ?? prompt.slice(0, 20),
    prompt,
    type,
    status: 1,
    executeConfig: JSON.stringify({ second, ...days }),
    additionalKwargs: JSON.stringify({ selectedSkillIds: [] }),
    timezone: SHANGHAI,
    mode: 'financial_expert',
  });
  const isMail = /邮件|邮箱|\be-?mail/i.test(prompt);
  return say(
    `已创建定时任务“**${prompt}**”，到时间我会自动完成并通知你。${isMail ? '我发不了邮件，结果会在「消息通知」里。' : ''}`,
    `The task “**${prompt}**” is scheduled. I’ll do it by myself and let you know.${isMail ? ' I can’t send mail: you’ll find the results under “Notifications”.' : ''}`,
  );
}

/** Sets up an alert or a scheduled task, or asks back for what it doesn't know. */
export function* orderAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const order = readOrder(question.talk);
  const refused = refusal(order, question.talk, say);
  if (refused) {
    yield* write(answer.add('Markdown', { text: [], type: 'final' }), refused);
    return close(answer, [say('我有哪些定时任务？', 'Which tasks do I have?')]);
  }
  const asks = missing(order, say);
  if (asks.length) {
    const args = { questions: asks.map((ask) => ({ question: ask })) };
    const node = answer.add('ToolCall', {
      id: `${answer.component.id}-order`,
      name: 'clarify_tool',
      args: { questions: [] },
      status: 'running',
    });
    yield 20;
    node.set({ args, status: 'completed' });
    return 'input-required';
  }
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(text, carryOut(order, question, say));
  close(answer, [say('我有哪些定时任务？', 'Which tasks do I have?')]);
}

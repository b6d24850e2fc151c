import { quoteOf } from '../../market/prices';
import { readOrder, type Order } from '../../tasks/readOrder';
import { addAlert, addTask, SHANGHAI } from '../../tasks/taskBook';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import type { Question } from '../Question';
import { nameOf, wording } from '../writing/facts';
import { close, write } from '../writing/pen';

type Say = ReturnType<typeof wording>;

/** What has to be known before there can be an alert or a task. */
function missing(order: Order, say: Say): string[] {
  const asks =
    order.kind === 'alert'
      ? [
          !order.security && say('关注哪只证券？', 'Which security is it about?'),
          order.price === undefined && say('价格到多少时提醒？', 'At which price?'),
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
    const { security, price = 0, falls } = order;
    if (!security) return '';
    const name = nameOf(security, language);
    const chatPrompt = say(`搜集${name}的舆情并重新评估估值`, `Gather the news on ${name} and value it anew`);
    const conditions = [{ Condition: falls ? 1 : 0, Quantity: price }];
    addAlert(userId, { code: security.code, name, chatPrompt, conditions });
    const now = quoteOf(security).close;
    return say(
      `已创建提醒：${name}${falls ? '跌破' : '突破'} **${price}** 时，我会${chatPrompt}。现价 ${now}。`,
      `The alert is set: when ${name} ${falls ? 'falls to' : 'reaches'} **${price}**, I’ll gather the news and value it anew. It stands at ${now} now.`,
    );
  }
  const { plan = { type: 2 }, second = 0, prompt } = order;
  const { type, ...days } = plan;
  addTask(userId, {
    title: prompt.slice(0, 20),
    prompt,
    type,
    status: 1,
    executeConfig: JSON.stringify({ second, ...days }),
    additionalKwargs: JSON.stringify({ selectedSkillIds: [] }),
    timezone: SHANGHAI,
    mode: 'financial_expert',
  });
  return say(
    `已创建定时任务“**${prompt}**”，到时间我会自动完成并通知你。`,
    `The task “**${prompt}**” is scheduled. I’ll do it by myself and let you know.`,
  );
}

/** Sets up an alert or a scheduled task, or asks back for what it doesn't know. */
export function* orderAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const order = readOrder(question.talk);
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

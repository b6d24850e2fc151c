import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import type { Question } from '../Question';
import { wording } from '../writing/facts';
import { close, write } from '../writing/pen';

/** What is asked for now and then and can't be done in a chat, and where it can. */
const limits: [words: RegExp, zh: string, en: string][] = [
  [
    /(?:帮我|替我|给我|请)(?:买入|卖出|买|卖|下单|清仓|加仓|减仓)|^(?:买入|卖出)|下单|^(?:please )?(?:buy|sell|short) |\bplace an order\b/i,
    '我不能替你下单买卖。我可以说说它贵不贵，或者在价格到位时提醒你。',
    'I can’t trade for you. I can tell you whether it is expensive, or let you know when it reaches a price.',
  ],
  [
    /(?:取消|删除|删掉|关掉|停掉|暂停|修改).{0,12}(?:提醒|任务)|\b(?:delete|cancel|remove|stop|pause|change)\b.{0,30}\b(?:alert|task|reminder)s?\b/i,
    '提醒和任务我只能新建，不能修改或删除，所以什么都没有改动。请在「自动任务」里改。',
    'I can set up alerts and tasks but not change or delete them, so nothing has changed. You can do that under “Tasks”.',
  ],
  [
    /(?:加入|加到|添加到|移出|删除).{0,4}自选|\b(?:add|remove|put)\b.{0,40}\b(?:to|from|on|in) my watch-?list\b/i,
    '我不能改你的自选，它还和刚才一样。打开这只证券的页面，点星号就可以。',
    'I can’t change your watchlist; it is as it was. Open the security’s page and tap the star.',
  ],
  [
    /(?:发|写|起草|拟).{0,6}(?:邮件|短信|微信|信)|\b(?:send|write|draft|compose)\b.{0,20}\b(?:e-?mail|message|letter)\b/i,
    '我不写也不发邮件和消息。你可以先问我要讲的内容，再把回答复制或分享出去。',
    'I don’t write or send letters and messages. Ask me for what it should say, then copy or share the answer.',
  ],
];

export const LIMIT_WORDS = new RegExp(limits.map(([words]) => words.source).join('|'), 'i');

/** Says plainly that it can't, in place of something else that it can. */
export function* limitAnswer({ text, language }: Question, answer: AnswerNode): Writing {
  const say = wording(language);
  const [, zh, en] = limits.find(([words]) => words.test(text)) ?? limits[0];
  yield* write(answer.add('Markdown', { text: [], type: 'final' }), say(zh, en));
  close(answer, [
    say('我有哪些定时任务？', 'Which tasks do I have?'),
    say('今天大盘怎么样？', 'How is the market today?'),
  ]);
}

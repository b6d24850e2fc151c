import type { Writing } from '../../AgentTask';
import type { AnswerNode } from '../../AnswerNode';
import type { Question } from '../../Question';
import { wording } from '../../writing/facts';
import { call, close, nameEntities, write } from '../../writing/pen';
import { HOLDINGS_NEWS_WORDS, holdingsNewsText, PORTFOLIO_WORDS, portfolioText } from './portfolioText';
import {
  CLIENTS_WORDS,
  clientsText,
  MEETINGS_WORDS,
  meetingsText,
  POINTS_WORDS,
  pointsText,
  WATCHLIST_WORDS,
  watchlistText,
} from './recordTexts';
import { TASKS_WORDS, tasksText } from './tasksText';

interface Subject {
  words: RegExp;
  name: [zh: string, en: string];
  text: (question: Question) => string;
}

/** The first one that a question names is what it is about. */
const subjects: Subject[] = [
  { words: TASKS_WORDS, name: ['你的任务和提醒', 'Your tasks and alerts'], text: tasksText },
  { words: POINTS_WORDS, name: ['你的积分', 'Your points'], text: pointsText },
  { words: WATCHLIST_WORDS, name: ['你的自选', 'Your watchlist'], text: watchlistText },
  { words: MEETINGS_WORDS, name: ['你的会议', 'Your meetings'], text: meetingsText },
  { words: CLIENTS_WORDS, name: ['你的客户', 'Your clients'], text: clientsText },
  { words: HOLDINGS_NEWS_WORDS, name: ['持仓的公告', 'News on your holdings'], text: holdingsNewsText },
  { words: PORTFOLIO_WORDS, name: ['你的持仓', 'Your holdings'], text: portfolioText },
];

/** What is asked about the reader's own things. */
export const PERSONAL_WORDS = new RegExp(subjects.map(({ words }) => words.source).join('|'), 'i');

/** What the experts' ready questions want besides. */
const STUDY =
  /归因|因子|贝塔|风格|择时|穿透|相关性|情景|计划|条件|逻辑|事件|优先级|提纲|attribut|factor|\bbeta\b|\bstyle\b|look through|scenario|\bplan\b|condition|thesis|briefing|importan/i;

/** The reader's own records, as the screens show them. */
export function* personalAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const { name, text: textOf } = subjects.find(({ words }) => words.test(question.text)) ?? subjects.at(-1)!;
  yield* call(answer, { name: 'data_search_tool', argsDisplay: say(...name) });
  const text = answer.add('Markdown', { text: [], type: 'final' });
  const limit = say(
    '这里只有你的记录和行情；归因、情景推演和计划我还做不了。',
    'I have your records and prices here; attribution, scenarios and plans are beyond me.',
  );
  yield* write(text, [textOf(question), ...(STUDY.test(question.text) ? [limit] : [])].join('\n\n'));
  nameEntities(text);
  const followUps = [
    say('我的持仓怎么样？', 'How is my portfolio doing?'),
    say('我的自选股今天怎么样？', 'How is my watchlist doing?'),
    say('我有哪些定时任务？', 'Which tasks do I have?'),
  ];
  close(
    answer,
    followUps.filter((one) => one !== question.text),
  );
}

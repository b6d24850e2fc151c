import type { Writing } from '../AgentTask';
import { moveText, verdict } from '../writing/analysis';
import type { AnswerNode } from '../AnswerNode';
import { factsOf, nameOf, peersOf, percentText, sectorOf, wording } from '../writing/facts';
import { plainAnswer } from './marketAnswer';
import { close, nameEntities, table, write } from '../writing/pen';
import { assumption, subjectOf, type Question } from '../Question';
import { lookUp } from './quoteAnswer';

/** The thinking mode: the same answer, with the thoughts behind it. */
export function* thinkingAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const names = question.subjects.map((security) => nameOf(security, question.language));
  const topic = names.join(say('、', ', ')) || say('市场', 'the market');
  const thoughts = answer.add('ThinkingText', { text: [] });
  yield* write(
    thoughts,
    say(
      `问题落在${topic}上。只报一个价格帮不上忙，真正要回答的是“现在处在什么阶段”，以及凭什么这么说。\n我先看价格和均线的关系，再看估值和同业差多少，最后看成交是否配合。三者互相矛盾时，应该把矛盾讲出来，而不是取个平均。\n还要给出会推翻结论的价位，这样读的人知道什么时候该改主意。`,
      `The question comes down to ${topic}. A price alone is no help; what matters is which stage this is, and on what grounds.\nFirst the price against its averages, then the valuation against peers, then whether volume agrees. Where they contradict each other I should say so rather than split the difference.\nI also owe the levels that would prove the conclusion wrong, so that the reader knows when to change their mind.`,
    ),
  );
  return yield* plainAnswer(question, answer);
}

const RISING = /涨|升|走强|\b(up|rise[sn]?|rose|rising|gain(s|ed)?|rall(y|ied))\b/i;
const FALLING = /跌|降|走弱|\b(down|falls?|fell|falling|drop(s|ped)?|los(t|es))\b/i;

/** The fact check: statements on the left, what the market says beside them. */
export function* factCheckAnswer(question: Question, answer: AnswerNode): Writing {
  const { language, text: claim } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const name = nameOf(security, language);
  yield* lookUp(question, answer, security);

  const facts = factsOf(security);
  const sector = sectorOf(security);
  const rows: string[][] = [];
  const check = (statement: string, found: string, holds: boolean) =>
    rows.push([statement, found, holds ? say('✅ 属实', '✅ True') : say('❌ 不属实', '❌ Not so')]);
  const today = moveText(facts.changePercent, language);
  if (FALLING.test(claim)) check(say(`${name}在下跌`, `${name} is falling`), today, facts.changePercent < 0);
  else check(say(`${name}在上涨`, `${name} is rising`), today, facts.changePercent > 0);
  const [, claimed] = /(\d+(?:\.\d+)?)\s*[%％]/.exec(claim) ?? [];
  if (claimed && (RISING.test(claim) || FALLING.test(claim))) {
    const isClose = Math.abs(Math.abs(facts.changePercent) - Number(claimed)) < 0.1;
    check(say(`幅度是 ${claimed}%`, `by ${claimed}%`), percentText(facts.changePercent), isClose);
  }
  if (sector) {
    const other = factsOf(sector).month;
    check(
      say(`近 20 日跑赢${sector.name}`, `ahead of ${sector.nameEn} over 20 days`),
      `${percentText(facts.month)} / ${percentText(other)}`,
      facts.month > other,
    );
  }
  const peers = peersOf(security)
    .slice(1)
    .flatMap((peer) => factsOf(peer).earningsMultiple ?? []);
  if (facts.earningsMultiple && peers.length) {
    const usual = peers.reduce((sum, value) => sum + value, 0) / peers.length;
    check(
      say('估值比同业便宜', 'cheaper than its peers'),
      say(
        `${facts.earningsMultiple.toFixed(1)} 倍 / ${usual.toFixed(1)} 倍`,
        `${facts.earningsMultiple.toFixed(1)} / ${usual.toFixed(1)} times`,
      ),
      facts.earningsMultiple < usual,
    );
  }
  const right = rows.filter(([, , result]) => result.startsWith('✅')).length;
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      ...assumption(question),
      say(
        `关于${name}，核对了 ${rows.length} 个说法，**${right} 个站得住**。`,
        `Of ${rows.length} statements about ${name}, **${right} ${right === 1 ? 'holds' : 'hold'} up**.`,
      ),
      table([say('说法', 'Statement'), say('数据', 'Figures'), say('结论', 'Verdict')], rows),
      say(
        '核对用的是当前行情；涨跌会变，估值和趋势的结论更耐用。',
        'Checked against the market as it stands now. Moves change by the minute; valuation and trend last longer.',
      ),
    ].join('\n\n'),
  );
  nameEntities(text);
  close(answer, [say(`${name}接下来看什么？`, `What should I watch in ${name}?`)]);
}

/** The home page's mode: the thoughts stand folded within the text itself. */
export function* homeAnswer(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  const say = wording(language);
  const facts = factsOf(subjectOf(question));
  const name = nameOf(facts.security, language);
  const text = answer.add('Markdown', { text: [], type: 'final' });
  text.write(`<details><summary>${say('思考', 'Thoughts')}</summary>`);
  yield 20;
  text.write(say('先确认价格，再看趋势。', 'The price first, then the trend.'));
  yield 20;
  text.write('</details>\n\n');
  yield;
  yield* write(
    text,
    say(
      `${name}今日${moveText(facts.changePercent, language)}，${verdict(facts, language)}。`,
      `${name} is ${moveText(facts.changePercent, language)} today; ${verdict(facts, language)}.`,
    ),
  );
  close(answer, []);
}

/** What a person who advises the reader writes back. */
export function* advisorAnswer({ language, subjects }: Question, answer: AnswerNode): Writing {
  const say = wording(language);
  const [subject] = subjects;
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield 20;
  yield* write(
    text,
    subject
      ? say(
          `关于${subject.name}，先看你的仓位和期限，再谈买卖。方便的话，把持仓成本告诉我，我按你的情况来说。`,
          `On ${subject.nameEn}: your position and horizon come first, buying or selling second. Tell me your cost and I will speak to your case.`,
        )
      : say(
          '收到。先说说你最近最担心哪一笔持仓，我们从那里开始。',
          'Understood. Which holding worries you most at the moment? Let us begin there.',
        ),
  );
  close(answer, []);
}

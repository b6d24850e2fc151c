import type { Writing } from './AgentTask';
import { moveText } from './analysis';
import type { AnswerNode } from './AnswerNode';
import { factsOf, nameOf, peersOf, percentText, sectorOf, wording } from './facts';
import { plainAnswer } from './marketAnswer';
import { close, nameEntities, table, write } from './pen';
import { subjectOf, type Question } from './Question';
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
      say(
        `关于${name}，核对了 ${rows.length} 个说法，**${right} 个站得住**。`,
        `Of ${rows.length} statements about ${name}, **${right} hold up**.`,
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

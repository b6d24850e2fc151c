import { findSecurity, sectorMembers, sectorName, type Security } from '../../market/securities';
import type { Writing } from '../AgentTask';
import { comparison, moveText, trendText, verdict } from '../writing/analysis';
import type { AnswerNode } from '../AnswerNode';
import { chartBlock, rebased, seriesOption } from '../writing/charts';
import { documentsAbout } from '../writing/documents';
import {
  factsOf,
  nameOf,
  ofKind,
  percentText,
  priceText,
  ranked,
  wording,
  type Facts,
  type Language,
} from '../writing/facts';
import { call, close, fileResult, nameEntities, table, write } from '../writing/pen';
import { projectPath } from '../files/projectPath';
import type { Question } from '../Question';
import { quoteAnswer } from './quoteAnswer';
import { Sources } from '../writing/sources';

const mainIndices = ['000001.SH', '399001.SZ', '399006.SZ', '000300.SH', 'HSI.HI', 'SPX.GI'];

const named = (list: Facts[], language: Language) =>
  list
    .map(({ security, changePercent }) => `${nameOf(security, language)} ${percentText(changePercent)}`)
    .join(language === 'zh' ? '、' : ', ');

function barChart(title: string, list: Facts[], language: Language): string {
  const labels = list.map(({ security }) => nameOf(security, language));
  const data = list.map(({ changePercent }) => Math.round(changePercent * 100) / 100);
  return chartBlock(seriesOption(title, labels, [{ name: title, type: 'bar', data }]));
}

/** The market as a whole: indices, then the industries that lead and lag. */
export function* overviewAnswer({ language }: Question, answer: AnswerNode, opening = ''): Writing {
  const say = wording(language);
  yield* call(answer, {
    name: 'data_search_tool',
    args: {
      questions: [
        { question: say('主要指数今日涨跌', 'Main indices today'), type: 'dataquery' },
        { question: say('行业板块涨跌幅排名', 'Industries ranked by change'), type: 'dataquery' },
      ],
    },
    result: [
      {
        question: say('主要指数今日涨跌', 'Main indices today'),
        type: 'dataquery',
        result: {
          files: [
            projectPath(language, findSecurity('000001.SH')!)('market', say('指数.csv', 'indices.csv')),
          ],
        },
      },
    ],
    beats: 40,
  });

  const {
    head,
    rows,
    all: [lead],
  } = comparison(
    mainIndices.map((code) => findSecurity(code)!),
    language,
  );
  const industries = ranked(ofKind('industry'));
  const companies = ranked(ofKind('cn'));
  const rising = companies.filter(({ changePercent }) => changePercent > 0).length;
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      ...(opening ? [opening] : []),
      say(
        `${lead.security.name}现报 **${priceText(lead.security, lead.close, language)} 点**，${moveText(lead.changePercent, language)}。${companies.length} 只 A 股样本里 ${rising} 只上涨，${rising * 2 > companies.length ? '赚钱效应尚可' : '下跌的更多'}。`,
        `The ${lead.security.nameEn} stands at **${priceText(lead.security, lead.close, language)}**, ${moveText(lead.changePercent, language)}. Of ${companies.length} mainland companies followed here, ${rising} are up, ${rising * 2 > companies.length ? 'so the mood is fair' : 'so more are falling than rising'}.`,
      ),
      table(head, rows),
      `#### ${say('钱往哪里去', 'Where the money goes')}`,
      [
        `- **${say('领涨行业', 'Leading')}**${say('：', ': ')}${named(industries.slice(0, 3), language)}`,
        `- **${say('落后行业', 'Lagging')}**${say('：', ': ')}${named(industries.slice(-3).reverse(), language)}`,
        `- **${say('最强个股', 'Strongest companies')}**${say('：', ': ')}${named(companies.slice(0, 3), language)}`,
      ].join('\n'),
    ].join('\n\n'),
  );
  const shown = [...industries.slice(0, 5), ...industries.slice(-5)];
  text.write(barChart(say('行业今日涨跌幅（%）', 'Industries today (%)'), shown, language));
  nameEntities(text);
  // The table lies within the answer itself.
  answer.add('AnswerLinks', {
    dataList: [
      {
        Headers: head.map((Name) => ({ Name, DataType: 'string', Dimensions: '', Unit: '', Parameters: [] })),
        Content: rows,
        SourceType: 'common',
        Question: say('主要指数', 'Main indices'),
        rawSentence: say('主要指数', 'Main indices'),
        traceFlag: '1',
      },
    ],
    suggestList: [],
  });
  const best = nameOf(companies[0].security, language);
  const first = nameOf(industries[0].security, language);
  close(answer, [
    say(`${first}为什么领涨？`, `Why does ${first} lead?`),
    say(`${best}还能追吗？`, `Is it too late for ${best}?`),
    say('港股今天怎么样？', 'How is Hong Kong today?'),
  ]);
}

function* sectorAnswer(question: Question, answer: AnswerNode, sector: Security): Writing {
  const { language } = question;
  const say = wording(language);
  const name = nameOf(sector, language);
  const file = projectPath(language, sector);
  const title = say(`${name}成分股`, `${name}: members`);
  yield* call(answer, {
    name: 'natural_language_get_large_financial_data',
    argsDisplay: title,
    result: fileResult(file('peers', `${title}.csv`)),
  });
  const facts = factsOf(sector);
  const members = ranked(sectorMembers(sector.code));
  const [news, research] = documentsAbout(sector, language);
  const sources = new Sources(question, [news, research], [{ title, url: file('peers', `${title}.csv`) }]);
  const { head, rows } = comparison(
    members.slice(0, 8).map(({ security }) => security),
    language,
  );
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      say(
        `${sectorName(sector)}指数今日**${moveText(facts.changePercent, language)}**，${members.length} 只成分股里 ${members.filter(({ changePercent }) => changePercent > 0).length} 只上涨。${verdict(facts, language)}。`,
        `The ${name} index is **${moveText(facts.changePercent, language)}** today, with ${members.filter(({ changePercent }) => changePercent > 0).length} of ${members.length} members rising; ${verdict(facts, language)}.`,
      ),
      `${say('趋势上看，', 'On the trend, ')}${trendText(facts, language)}${sources.cite(2, research.sentences[0])}${say('。', '.')}`,
      table(head, rows),
      say(
        `今天最强的是${named(members.slice(0, 2), language)}；最弱的是${named(members.slice(-1), language)}${sources.citeTable(1)}。`,
        `Strongest today: ${named(members.slice(0, 2), language)}; weakest: ${named(members.slice(-1), language)}${sources.citeTable(1)}.`,
      ),
    ].join('\n\n'),
  );
  text.write(barChart(say('成分股今日涨跌幅（%）', 'Members today (%)'), members.slice(0, 10), language));
  nameEntities(text);
  sources.add(answer);
  const top = nameOf(members[0].security, language);
  close(answer, [
    say(`${top}现在怎么样？`, `How is ${top} doing?`),
    say('哪些行业今天领涨？', 'Which industries lead today?'),
  ]);
}

function* comparisonAnswer(question: Question, answer: AnswerNode): Writing {
  const { language, subjects } = question;
  const list = subjects.slice(0, 5);
  const say = wording(language);
  const names = list.map((security) => nameOf(security, language));
  for (const security of list) {
    const title = say(`${security.name}日线`, `${security.nameEn} daily prices`);
    yield* call(answer, {
      name: 'natural_language_get_large_financial_data',
      argsDisplay: title,
      result: fileResult(projectPath(language, security)('history', `${title}.csv`)),
      beats: 6,
    });
  }
  const facts = list.map(factsOf);
  const best = (pick: (one: Facts) => number) => {
    const [first] = [...facts].sort((a, b) => pick(b) - pick(a));
    return nameOf(first.security, language);
  };
  const [today, lately] = [best(({ changePercent }) => changePercent), best(({ month }) => month)];
  const cheapest =
    facts.every(({ earningsMultiple }) => earningsMultiple) &&
    best(({ earningsMultiple }) => -earningsMultiple!);
  const { head, rows } = comparison(list, language);
  const sources = new Sources(
    question,
    list.slice(0, 2).map((security) => documentsAbout(security, language)[1]),
  );
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      say(
        `${today === lately ? `今天和近 20 日都更强的是**${today}**` : `今天更强的是**${today}**，近 20 日更强的是**${lately}**`}${cheapest ? `，估值更低的是**${cheapest}**` : ''}。`,
        `**${today}** is stronger today${today === lately ? ' and' : `, **${lately}**`} over the past 20 days${cheapest ? `; **${cheapest}** is the cheaper one` : ''}.`,
      ),
      table(head, rows),
      facts
        .map(
          (one, index) =>
            `- **${names[index]}**${say('：', ': ')}${verdict(one, language)}${say('，', '; ')}${trendText(one, language)}${index < 2 ? sources.cite(index + 1, documentsAbout(one.security, language)[1].sentences[0]) : ''}${say('。', '.')}`,
        )
        .join('\n'),
      say(
        '看重当下动能，选近期更强的一只；看重安全垫，选估值低、离一年低点近的一只。两者不一致时，分批比一次买入更稳妥。',
        'If momentum matters most, the recent leader has it; if a margin of safety does, look at the cheaper one nearer its low. Where the two disagree, buying in steps is the calmer way.',
      ),
    ].join('\n\n'),
  );
  text.write(
    chartBlock(rebased(say('近 60 个交易日，起点为 100', 'Last 60 sessions, start = 100'), list, language)),
  );
  nameEntities(text);
  sources.add(answer);
  close(
    answer,
    names.map((name) => say(`${name}接下来看什么？`, `What should I watch in ${name}?`)),
  );
}

const GREETING = /^(你好|您好|嗨|hi|hello|hey)\b|你是谁|你能做什么|who are you|what can you do/i;
const MARKET =
  /大盘|外盘|市场|行情|股市|指数|板块|行业|今天|overnight|market|stocks|indices|sector|industry|today/i;

/** Whatever suits the question. */
export function* plainAnswer(question: Question, answer: AnswerNode): Writing {
  const { text, language, subjects, files, skills } = question;
  const [first] = subjects;
  const say = wording(language);
  if (files.length)
    yield* call(answer, {
      name: 'doc_parse',
      argsDisplay: files.map(({ name }) => name).join(say('、', ', ')),
    });
  for (const skill of skills) yield* call(answer, { name: 'get_skill', args: { name: skill } });
  if (subjects.length > 1) return yield* comparisonAnswer(question, answer);
  if (first?.kind === 'industry' || first?.kind === 'theme')
    return yield* sectorAnswer(question, answer, first);
  if (first) return yield* quoteAnswer(question, answer);
  if (GREETING.test(text))
    return yield* overviewAnswer(
      question,
      answer,
      say(
        '你好，我是 Orvex，替专业投资者读行情、查资料、写结论。说一只股票的名字，或让我比较几只，我会带着数据和出处回答。先看看现在的市场：',
        'Hello, I am Orvex. I read markets, look things up and write conclusions for people who invest for a living. Name a company, or ask me to compare a few, and I answer with figures and sources. The market right now:',
      ),
    );
  if (MARKET.test(text)) return yield* overviewAnswer(question, answer);
  return yield* overviewAnswer(
    question,
    answer,
    say(
      '这个问题超出了我手上的资料：我这里只有行情、公司和行业数据，还有你自己的持仓、自选和任务。如果它和投资有关，换成具体的公司或行业再问，我能答得更准。眼下的市场是这样：',
      'That lies beyond what I have at hand: prices, companies, industries, and your own holdings, watchlist and tasks. If it bears on an investment, name the company or industry and I can be precise. Meanwhile, this is the market:',
    ),
  );
}

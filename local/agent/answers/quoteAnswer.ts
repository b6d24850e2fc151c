/*
 * Writes the answer about one security: a look-up, an opening with price and verdict, cited
 * points, a peer table, things to watch and a chart. quoteAnswer runs lookUp first, then takes its
 * facts from the comparison with peers, so text and table rest on the same figures. One Sources
 * object gathers the citations while the text is built and is added to the answer after it. Parts
 * that a security can't fill, such as a sector, are dropped or replaced.
 */
import { sectorName, type Security } from '../../market/securities';
import type { Writing } from '../AgentTask';
import {
  activityText,
  comparison,
  moveText,
  positionText,
  sectorText,
  trendText,
  valuationText,
  verdict,
  watchText,
} from '../writing/analysis';
import type { AnswerNode } from '../AnswerNode';
import { aspectText } from './aspects';
import { chartBlock, rebased } from '../writing/charts';
import { documentsAbout } from '../writing/documents';
import { nameOf, peersOf, priceText, sectorOf, wording } from '../writing/facts';
import { call, close, fileResult, nameEntities, table, write } from '../writing/pen';
import { projectPath } from '../files/projectPath';
import type { Question } from '../Question';
import { Sources } from '../writing/sources';

/** Looks the security up, where the reader can watch. */
export function* lookUp(question: Question, answer: AnswerNode, security: Security): Writing {
  const { language } = question;
  const say = wording(language);
  const name = nameOf(security, language);
  const file = projectPath(language, security);
  // The two calls are delegated with `yield*`, so the search starts only when the figures have
  // been shown as fetched.
  yield* call(answer, {
    name: 'natural_language_get_large_financial_data',
    argsDisplay: say(
      `${name}的行情、估值和近一年日线`,
      `${name}: quote, valuation and a year of daily prices`,
    ),
    result: fileResult(file('history', say(`${name}日线.csv`, `${name} daily prices.csv`))),
  });
  yield* call(answer, {
    name: 'fin_doc_search',
    argsDisplay: say(`${name} 最近的资讯和研究`, `Recent news and research on ${name}`),
    result: fileResult(file('documents', 'search.json')),
    beats: 8,
  });
}

/** How a single security stands. */
export function* quoteAnswer(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  // Only the first subject is used, and the question must have one.
  const [security] = question.subjects;
  const say = wording(language);
  const name = nameOf(security, language);
  yield* lookUp(question, answer, security);

  // The first entry of `all` is taken as the facts of the security asked about, so peersOf must
  // list that security first and comparison must keep the order.
  const peers = peersOf(security);
  const {
    head,
    rows,
    all: [facts],
  } = comparison(peers, language);
  const [news, research] = documentsAbout(security, language);
  const peerTable = say(`${name}与同业`, `${name} and its peers`);
  // The order here sets the numbers used below: 1 cites the news, 2 the research, and citeTable(1)
  // the peer table.
  const sources = new Sources(
    question,
    [news, research],
    [{ title: peerTable, url: projectPath(language, security)('peers', `${peerTable}.csv`) }],
  );
  const price = (value: number) => priceText(security, value, language);
  const valuation = valuationText(facts, language);
  // A point whose text is empty, false or missing loses its whole line in the flatMap. `+` binds
  // tighter than `&&`, so a citation is made only where there is text to carry it: currencies cite
  // nothing for activity, and a security without a valuation doesn't cite the table.
  const points = [
    [say('趋势', 'Trend'), trendText(facts, language) + sources.cite(2, research.sentences[0])],
    [say('位置', 'Range'), positionText(facts, language) + sources.cite(2, research.sentences[1])],
    [
      say('成交', 'Activity'),
      // Currencies trade in no one place that could count.
      security.kind !== 'forex' && activityText(facts, language) + sources.cite(1, news.sentences[1]),
    ],
    [say('估值', 'Valuation'), valuation && valuation + sources.citeTable(1)],
    [say('行业', 'Sector'), sectorText(facts, language)],
  ].flatMap(([label, text]) => (text ? `- **${label}**${say('：', ': ')}${text}${say('。', '.')}` : []));
  const opening = say(
    `${name}（${security.code}）现报 **${price(facts.close)}**，${moveText(facts.changePercent, language)}，日内最低 ${price(facts.low)}，最高 ${price(facts.high)}。一句话：**${verdict(facts, language)}**。`,
    `${name} (${security.code}) trades at **${price(facts.close)}**, ${moveText(facts.changePercent, language)}, after moving between ${price(facts.low)} and ${price(facts.high)} today. In short: **${verdict(facts, language)}**.`,
  );

  // When the question asks for a particular aspect, its answer goes before the general opening;
  // otherwise the text begins with the opening.
  const direct = aspectText(question.text, facts, language);
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      ...(direct ? [direct] : []),
      opening,
      points.join('\n'),
      `#### ${say('同类比较', 'Side by side')}`,
      table(head, rows),
      `#### ${say('接下来看什么', 'What to watch')}`,
      watchText(facts, language)
        .map((line, index) => `${index + 1}. ${line}`)
        .join('\n'),
    ].join('\n\n'),
  );
  // Without a sector the chart shows the security alone, and the last follow-up asks about the
  // whole market.
  const sector = sectorOf(security);
  const title = say('近 60 个交易日，起点为 100', 'Last 60 sessions, start = 100');
  text.write(chartBlock(rebased(title, sector ? [security, sector] : [security], language)));
  nameEntities(text);
  sources.add(answer);
  // With no second peer the rival falls back to the security itself, so the names below can be
  // read in any case.
  const [, rival = security] = peers;
  const followUps = [
    say(`${name}和${rival.name}怎么选？`, `${name} or ${rival.nameEn}?`),
    say(`${name}近一年的波动有多大？`, `How far has ${name} moved over the past year?`),
    sector
      ? say(`${sectorName(sector)}板块今天谁最强？`, `Who leads ${sector.nameEn} today?`)
      : say('今天大盘怎么样？', 'How is the market today?'),
  ];
  // A follow-up worded exactly like the question just asked is left out.
  close(
    answer,
    followUps.filter((one) => one !== question.text),
  );
}

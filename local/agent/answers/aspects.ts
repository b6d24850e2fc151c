import { pastDays } from '../../market/history';
import { dividendsOf } from '../../services/market/dividends';
import { valuationText, watchText } from '../writing/analysis';
import {
  factsOf,
  nameOf,
  peersOf,
  percentText,
  sectorOf,
  wording,
  type Facts,
  type Language,
} from '../writing/facts';
import { table } from '../writing/pen';
import { lastResults, resultRow } from '../writing/results';

/** What a year of holding it felt like. */
function riskText({ security }: Facts, language: Language): string {
  const closes = pastDays(security)
    .slice(-250)
    .map(({ close }) => close);
  const moves = closes.slice(1).map((close, index) => close / closes[index] - 1);
  const mean = moves.reduce((sum, move) => sum + move, 0) / moves.length;
  const spread = Math.sqrt(moves.reduce((sum, move) => sum + (move - mean) ** 2, 0) / moves.length);
  const yearly = Math.round(spread * Math.sqrt(250) * 100);
  let [peak, fall] = [closes[0], 0];
  for (const close of closes) {
    peak = Math.max(peak, close);
    fall = Math.min(fall, close / peak - 1);
  }
  const name = nameOf(security, language);
  const [best, worst] = [Math.max(...moves), Math.min(...moves)].map((move) => percentText(move * 100));
  const deepest = Math.round(-fall * 100);
  return wording(language)(
    `过去一年，${name}的年化波动率约 ${yearly}%，最深一次回撤 ${deepest}%，单日最好 ${best}、最差 ${worst}。想持有它，就要能承受再来一次这样的回落。`,
    `Over the past year ${name} moved at a yearly volatility of about ${yearly}%. Its deepest fall from a peak was ${deepest}%, its best day ${best}, its worst ${worst}. Whoever holds it should be able to sit through that again.`,
  );
}

function priceyText(facts: Facts, language: Language): string | undefined {
  const text = valuationText(facts, language);
  if (!text || !facts.earningsMultiple) return undefined;
  const multiples = peersOf(facts.security)
    .slice(1)
    .flatMap((peer) => factsOf(peer).earningsMultiple ?? []);
  const cheaper = multiples.filter((multiple) => multiple > facts.earningsMultiple!).length;
  const isCheap = cheaper * 2 > multiples.length;
  return wording(language)(
    `${isCheap ? '和同业比不贵' : '和同业比偏贵'}：${text}。估值只说明安全垫的厚薄，不说明什么时候上涨。`,
    `${isCheap ? 'Not dear beside its peers' : 'On the dear side beside its peers'}: ${text}. Valuation tells how thick the cushion is, not when the price will rise.`,
  );
}

function actionText(facts: Facts, language: Language): string {
  const [nearest] = watchText(facts, language);
  return wording(language)(
    `买卖取决于你的期限和成本，我给的是条件，不是指令。现在最该盯住的：${nearest}`,
    `Buying or selling depends on your horizon and your cost, so here are conditions rather than orders. The level to watch first: ${nearest[0].toLowerCase()}${nearest.slice(1)}`,
  );
}

/** The last quarters, each beside the same one a year before. */
function earningsText({ security }: Facts, language: Language): string | undefined {
  const say = wording(language);
  const rows = lastResults(security).map((result) => resultRow(result, language));
  if (!rows.length) return undefined;
  const name = nameOf(security, language);
  const [[label, , revenueGrowth, profit, profitGrowth]] = rows;
  return [
    say(
      `${name} ${label} 营收同比 ${revenueGrowth}，净利润 **${profit}**，同比 **${profitGrowth}**。`,
      `In ${label} ${name}’s revenue changed by ${revenueGrowth} on the year; it earned **${profit}**, **${profitGrowth}**.`,
    ),
    table(
      [
        say('季度', 'Quarter'),
        say('营收', 'Revenue'),
        say('同比', 'On the year'),
        say('净利润', 'Net profit'),
        say('同比', 'On the year'),
      ],
      rows,
    ),
  ].join('\n\n');
}

function dividendText({ security }: Facts, language: Language): string | undefined {
  const say = wording(language);
  const rows = dividendsOf(security).slice(-4).reverse();
  if (!rows.length) return undefined;
  const name = nameOf(security, language);
  const [{ rptDate, dividendPerShare }] = rows;
  const year = rptDate.slice(0, 4);
  return [
    say(
      `${name} ${year} 年度每股派息 **${dividendPerShare} 元**。`,
      `For ${year} ${name} paid **CNY ${dividendPerShare}** a share.`,
    ),
    table(
      [say('年度', 'Year'), say('每股派息', 'Per share'), say('除权除息日', 'Ex-dividend date')],
      rows.map((row) => [row.rptDate.slice(0, 4), `${row.dividendPerShare}`, row.exRightDividendDate]),
    ),
  ].join('\n\n');
}

/** How much of today's move is the industry's; the cause itself stands nowhere. */
function reasonText({ security, changePercent }: Facts, language: Language): string {
  const sector = sectorOf(security);
  const name = nameOf(security, language);
  const say = wording(language);
  const unknown = say(
    '具体原因我手上没有资料，不猜。',
    'What lies behind it I have no data on, and I won’t guess.',
  );
  if (!sector) return unknown;
  const [own, whole] = [changePercent, factsOf(sector).changePercent].map(
    (one) => Math.round(one * 100) / 100,
  );
  const [move, ofSector, rest] = [own, whole, own - whole].map(percentText);
  return say(
    `${name}今日 ${move}，所在行业 ${ofSector}，其余 ${rest} 是它自己的。${unknown}`,
    `${name} is at ${move} today and its industry at ${ofSector}; the other ${rest} is its own. ${unknown}`,
  );
}

const unknownText = (_facts: Facts, language: Language): string =>
  wording(language)(
    '这一点我手上没有资料，不猜。我能说的是行情、业绩和估值：',
    'I have no data on that and won’t guess. What I can tell are prices, results and valuation:',
  );

/** The first that a question names. */
const aspects: [words: RegExp, text: (facts: Facts, language: Language) => string | undefined][] = [
  [
    /什么时候|何时|哪天|几号|谁|哪里|董事长|创始人|总部|员工|目标价|^(when|who|where)\b|\b(ceo|founder|headquarters|employees|target price)\b/i,
    unknownText,
  ],
  [/分红|派息|股息|dividend/i, dividendText],
  [/业绩|财报|营收|收入|利润|盈利|earnings|results|revenue|profit/i, earningsText],
  [/波动|风险|回撤|volatil|risk|drawdown|how far/i, riskText],
  [/估值|贵|便宜|市盈率|valuation|expensive|cheap|pricey|p\/e/i, priceyText],
  [/买|卖|追|持有|加仓|减仓|\b(buy|sell|hold|add|too late)\b/i, actionText],
  [/为什么|为何|原因|\bwhy\b/i, reasonText],
];

/** The straight answer to what was asked in particular, if anything was. */
export const aspectText = (text: string, facts: Facts, language: Language): string | undefined =>
  // A name may hold one of the words: 贵州茅台.
  aspects.find(([words]) => words.test(text.replaceAll(facts.security.name, '')))?.[1](facts, language);

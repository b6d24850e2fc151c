/*
 * Builds two reports, one that sets companies beside each other and one that sums up the trend of
 * each. Securities become facts, facts become phrases through the helpers of the analysis module,
 * and the phrases are joined into the headings, paragraphs and rows of a `Report`. Phrases and
 * figures that are missing drop out on the way, and the comparison also drops sections left with
 * neither paragraphs nor a table. Nothing is kept between calls.
 */
import type { Security } from '../../market/securities';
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
import { documentsAbout } from '../writing/documents';
import {
  factsOf,
  nameOf,
  percentText,
  priceText,
  wording,
  type Facts,
  type Language,
} from '../writing/facts';
import { lastResults, resultRow } from '../writing/results';
import type { Report } from './report';

/** A paragraph a company: its name, and what there is to say of it. */
const each = (all: readonly Facts[], language: Language, write: (facts: Facts) => (string | undefined)[]) => {
  const say = wording(language);
  // `flatMap` flattens arrays but not strings: a company with text adds one paragraph, and one
  // without adds none.
  return all.flatMap((facts) => {
    // Missing and empty phrases go before the join, so no separator is left over: 'a', undefined
    // and 'b' become "Name: a; b."
    const text = write(facts).filter(Boolean).join(say('；', '; '));
    return text ? `${nameOf(facts.security, language)}${say('：', ': ')}${text}${say('。', '.')}` : [];
  });
};

/** Who leads and who comes last; nothing where fewer than two have such a figure. */
function ends(all: readonly Facts[], read: (facts: Facts) => number | undefined, language: Language) {
  // Tests for undefined and not for falsiness, because a figure of 0 is a real one and must take
  // part.
  const known = all.flatMap((facts) => {
    const value = read(facts);
    return value === undefined ? [] : { name: nameOf(facts.security, language), value };
  });
  // Highest first. This sorts the list made just above, so the caller's order stays as it is.
  // Equal values keep the order of the companies.
  known.sort((a, b) => b.value - a.value);
  // Of 12, 5 and -3 the first is 12 and the last -3. With a single known figure the same company
  // would be both, hence undefined.
  return known.length > 1 ? { first: known[0], last: known[known.length - 1] } : undefined;
}

/** What sets the companies apart, in a sentence a figure. */
function differences(all: readonly Facts[], language: Language): string[] {
  const say = wording(language);
  const trend = ends(all, ({ quarter }) => quarter, language);
  // The highest multiple comes first, so here `last` is the cheapest company and `first` the
  // dearest.
  const price = ends(all, ({ earningsMultiple }) => earningsMultiple, language);
  // A company without results reads as undefined and is passed over by `ends`.
  const growth = ends(all, ({ security }) => lastResults(security).at(0)?.profitGrowth, language);
  // A comparison that `ends` could not make stays undefined through `&&` and is removed by the
  // filter at the end.
  return [
    trend &&
      say(
        `近 60 日走势最强的是${trend.first.name}（${percentText(trend.first.value)}），最弱的是${trend.last.name}（${percentText(trend.last.value)}）。`,
        `Over 60 days ${trend.first.name} is the strongest (${percentText(trend.first.value)}) and ${trend.last.name} the weakest (${percentText(trend.last.value)}).`,
      ),
    growth &&
      say(
        `最近一个季度净利润增长最快的是${growth.first.name}（${percentText(growth.first.value)}），最慢的是${growth.last.name}（${percentText(growth.last.value)}）。`,
        `In the latest quarter ${growth.first.name} grew its profit fastest (${percentText(growth.first.value)}), ${growth.last.name} slowest (${percentText(growth.last.value)}).`,
      ),
    price &&
      say(
        `按市盈率，${price.last.name}最便宜（${price.last.value.toFixed(1)} 倍），${price.first.name}最贵（${price.first.value.toFixed(1)} 倍）。`,
        `On trailing earnings ${price.last.name} is the cheapest (${price.last.value.toFixed(1)} times) and ${price.first.name} the dearest (${price.first.value.toFixed(1)} times).`,
      ),
  ].filter((text): text is string => !!text);
}

/** Several companies beside each other: the verdict first, then what it rests on. */
export function comparisonReport(securities: readonly Security[], language: Language): Report {
  const say = wording(language);
  const all = securities.map(factsOf);
  const names = securities.map((security) => nameOf(security, language));
  const { head, rows } = comparison(securities, language);
  // One row for each company that has results, taken from the first entry of `lastResults`. The
  // double brackets are needed because `flatMap` removes one level, which would otherwise spill
  // the cells into the list of rows.
  const results = all.flatMap(({ security }) => {
    const [latest] = lastResults(security);
    return latest ? [[nameOf(security, language), ...resultRow(latest, language)]] : [];
  });
  // Heads two columns, the one after revenue and the one after net profit. The header has six
  // cells, so `resultRow` has to supply five, in the header's order, behind the name.
  const onTheYear = say('同比', 'On the year');
  // Without any results that section gets no `rows` key, and as its paragraphs are empty too, the
  // last filter removes it. A new section without content disappears in the same way.
  return {
    title: say(`${names.join('、')}：对比报告`, `${names.join(', ')}: a comparison`),
    sections: [
      {
        heading: say('结论', 'Conclusion'),
        paragraphs: [
          ...each(all, language, (facts) => [
            `${priceText(facts.security, facts.close, language)}${say('，今日', ', ')}${moveText(facts.changePercent, language)}${say('', ' today')}`,
            verdict(facts, language),
          ]),
          ...differences(all, language),
        ],
        rows: [head, ...rows],
      },
      {
        heading: say('业绩', 'Results'),
        paragraphs: [],
        ...(results.length > 0 && {
          rows: [
            [
              say('名称', 'Name'),
              say('季度', 'Quarter'),
              say('营收', 'Revenue'),
              onTheYear,
              say('净利润', 'Net profit'),
              onTheYear,
            ],
            ...results,
          ],
        }),
      },
      {
        heading: say('走势', 'Price and trend'),
        paragraphs: each(all, language, (facts) => [
          trendText(facts, language),
          positionText(facts, language),
        ]),
      },
      {
        heading: say('估值、成交与行业', 'Valuation, turnover and sector'),
        paragraphs: each(all, language, (facts) => [
          valuationText(facts, language),
          activityText(facts, language),
          sectorText(facts, language),
        ]),
      },
      {
        heading: say('需要跟踪的价位', 'Levels to follow'),
        paragraphs: all.map(
          (facts) =>
            `${nameOf(facts.security, language)}${say('：', ': ')}${watchText(facts, language).join(' ')}`,
        ),
      },
      {
        heading: say('资料', 'Sources'),
        paragraphs: securities.flatMap((security) =>
          documentsAbout(security, language)
            .slice(0, 2)
            .map(({ title, site, date }) => [title, say(...site), date].join(say('，', ', '))),
        ),
      },
    ].filter(({ paragraphs, rows: table }) => paragraphs.length > 0 || table),
  };
}

/** Where prices come from and what would change the picture: one piece of a larger piece of work. */
export function trendReport(securities: readonly Security[], language: Language): Report {
  const say = wording(language);
  return {
    title: say('走势小结', 'Trend summary'),
    sections: securities.map((security) => {
      const facts = factsOf(security);
      // Both texts must have at least one character, as the first is read and raised below;
      // Chinese characters pass through that unchanged. The phrases come without a full stop,
      // which is added here, while each text of `watchText` stands as a paragraph of its own.
      const texts = [trendText(facts, language), positionText(facts, language)];
      return {
        heading: nameOf(security, language),
        paragraphs: [
          ...texts.map((text) => `${text[0].toUpperCase()}${text.slice(1)}${say('。', '.')}`),
          ...watchText(facts, language),
        ],
      };
    }),
  };
}

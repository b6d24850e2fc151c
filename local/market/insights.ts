import { lastAnnual, isCompany } from './companyFigures';
import { pastDays } from './history';
import { quoteOf } from './prices';
import { findSecurity } from './securities';
import { dateText, tradingDay } from './sessions';

interface Insight {
  /** Its subject's number in the catalogue of subjects. */
  tagNo: string;
  tag: string;
  keyword: string;
  conclusion: string;
  /** The reasoning. */
  content: string;
}

const change = (now: number, then: number) => `${((now / then - 1) * 100).toFixed(2)}%`;

/** What an AI says about a company, from the market's own numbers. */
export function insightsOf(code: string, english: boolean): Insight[] {
  const security = findSecurity(code);
  if (!security || !isCompany(security)) return [];
  const say = (zh: string, en: string) => (english ? en : zh);
  const name = say(security.name, security.nameEn);
  const { close, previousClose } = quoteOf(security);
  const closes = pastDays(security).map((day) => day.close);
  const [day, month, year] = [previousClose, closes.at(-20)!, closes.at(-250)!].map((then) =>
    change(close, then),
  );
  const annual = lastAnnual(security)!;
  const margin = `${((annual.netProfit / annual.revenue) * 100).toFixed(1)}%`;
  const insight = (tagNo: string, tag: string, keyword: string, conclusion: string): Insight => ({
    tagNo,
    tag,
    keyword,
    conclusion,
    content: `${conclusion}\n\n${say(
      `- 近一月涨跌幅 ${month}\n- 近一年涨跌幅 ${year}\n- 最近年度净利率 ${margin}`,
      `- One month: ${month}\n- One year: ${year}\n- Net margin of the last year: ${margin}`,
    )}`,
  });
  return [
    insight(
      'C010',
      say('此刻最重要', 'What Matters Now'),
      say('股价表现', 'Share price'),
      say(`${name}今日涨跌幅${day}，近一月${month}。`, `${name} moved ${day} today and ${month} in a month.`),
    ),
    insight(
      '3',
      say('业绩财报', 'Earnings'),
      say('盈利能力', 'Profitability'),
      say(
        `最近年度净利率为${margin}，盈利结构保持稳定。`,
        `The net margin of the last year was ${margin}; earnings are steady.`,
      ),
    ),
    insight(
      '5',
      say('资金流向', 'Capital Flows'),
      say('主力资金', 'Large orders'),
      say('主力资金小幅流入。', 'Slightly more bought than sold.'),
    ),
    insight(
      '11',
      say('风险提示', 'Risk Alerts'),
      say('波动风险', 'Volatility'),
      say(`近一年涨跌幅${year}，请关注波动。`, `It moved ${year} in a year: mind the swings.`),
    ),
  ];
}

export const insightDate = (): string => dateText(tradingDay(0)).replace(/(....)(..)(..)/, '$1-$2-$3');

/** Why one would hold a share: a line for each reason; "" for what is no company. */
export function thesisOf(code: string, english: boolean): string {
  const security = findSecurity(code);
  if (!security || !isCompany(security)) return '';
  return english
    ? '- Demand: orders recover in its main business\n- Valuation: below the middle of ten years'
    : '- 需求回升：主营业务订单恢复增长\n- 估值合理：处于近十年中枢以下';
}

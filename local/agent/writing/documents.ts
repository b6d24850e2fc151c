import { pastDays } from '../../market/history';
import { findSecurity, sectorName, type Security } from '../../market/securities';
import { tradingDay } from '../../market/sessions';
import { nameOf, percentText, priceText, sectorOf, sumText, wording, type Language } from './facts';

/** News and research about a security. They speak of the last full trading day, so they stand still. */
export interface SourceDocument {
  id: string;
  type: 'N' | 'R';
  title: string;
  site: [zh: string, en: string];
  date: string;
  sentences: string[];
}

const average = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

export const documentText = ({ sentences }: SourceDocument) => sentences.join(' ');

export function documentsAbout(security: Security, language: Language): [SourceDocument, SourceDocument] {
  const say = wording(language);
  const name = nameOf(security, language);
  const days = pastDays(security);
  const closes = days.map(({ close }) => close);
  const [last] = days.slice(-1);
  const year = days.slice(-250);
  const price = (value: number) => priceText(security, value, language);
  const since = (count: number) => percentText((last.close / closes[closes.length - 1 - count] - 1) * 100);
  const above = (mean: number) => last.close >= mean;
  const means = [average(closes.slice(-20)), average(closes.slice(-60))];
  const sector = sectorOf(security);
  const sectorDay = sector && pastDays(sector).at(-1);
  const date = new Date(tradingDay(1)).toISOString().slice(0, 10);
  const today = new Date(tradingDay(0)).toISOString().slice(0, 10);
  const dayChange = (last.close / last.previousClose - 1) * 100;

  const news = [
    say(
      `${name}上一交易日收于 ${price(last.close)}，单日涨跌幅 ${percentText(dayChange)}。`,
      `${name} closed the last session at ${price(last.close)}, a move of ${percentText(dayChange)} on the day.`,
    ),
    say(
      `全天成交 ${sumText(last.turnover, language)}，盘中最高 ${price(last.high)}，最低 ${price(last.low)}。`,
      `Turnover came to ${sumText(last.turnover, language)}, with a high of ${price(last.high)} and a low of ${price(last.low)}.`,
    ),
    ...(sector && sectorDay
      ? [
          say(
            `同日${sectorName(sector)}指数涨跌幅 ${percentText((sectorDay.close / sectorDay.previousClose - 1) * 100)}。`,
            `The ${sector.nameEn} index moved ${percentText((sectorDay.close / sectorDay.previousClose - 1) * 100)} on the same day.`,
          ),
        ]
      : []),
    say(
      `近 5 个交易日累计 ${since(5)}，近 20 个交易日累计 ${since(20)}。`,
      `It has moved ${since(5)} over five sessions and ${since(20)} over twenty.`,
    ),
  ];
  const research = [
    say(
      `收盘价${above(means[0]) ? '高于' : '低于'} 20 日均线（${price(means[0])}），${above(means[1]) ? '高于' : '低于'} 60 日均线（${price(means[1])}）。`,
      `The close stands ${above(means[0]) ? 'above' : 'below'} the 20-day average of ${price(means[0])} and ${above(means[1]) ? 'above' : 'below'} the 60-day average of ${price(means[1])}.`,
    ),
    say(
      `近一年最高 ${price(Math.max(...year.map(({ high }) => high)))}，最低 ${price(Math.min(...year.map(({ low }) => low)))}。`,
      `Over the past year it has traded between ${price(Math.min(...year.map(({ low }) => low)))} and ${price(Math.max(...year.map(({ high }) => high)))}.`,
    ),
    say(
      '均线附近的成交变化，往往比单日涨跌更能说明资金的态度。',
      'How volume behaves near the averages usually says more than any single day.',
    ),
  ];
  return [
    {
      id: `${security.code}-news-${language}`,
      type: 'N',
      title: say(`${name}收盘速递`, `${name}: the close in brief`),
      site: ['行情日报', 'Market Daily'],
      date: today,
      sentences: news,
    },
    {
      id: `${security.code}-trend-${language}`,
      type: 'R',
      title: say(`${name}走势观察：均线与区间`, `${name}: averages and range`),
      site: ['走势研究室', 'Trend Desk'],
      date,
      sentences: research,
    },
  ];
}

/** The document behind an address in an answer. */
export function findDocument(id: string): SourceDocument | undefined {
  const [, code, , language] = /^(.+)-(news|trend)-(zh|en)$/.exec(id) ?? [];
  const security = findSecurity(code ?? '');
  return security && documentsAbout(security, language as Language).find((document) => document.id === id);
}

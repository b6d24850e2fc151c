/*
 * Writes the lists of news, events, notices and reports on a security and finds a single document
 * by its id. documentsOf looks up the security and hands it to the writer of the list asked for;
 * the writers work from past prices, from chance or from the broker reports, and all return the
 * same shape. The id carries the code and a word for the list, from which findSecurityDocument
 * works out which list to write again. That word must therefore agree between the writers and the
 * pattern that reads it.
 */
import { chance } from './chance';
import { pastDays } from './history';
import { reportsOn } from './researchReports';
import { findSecurity, type Security } from './securities';
import { dateText, tradingDay } from './sessions';

/** What is written about a security: each list tells of the same days, with the market's own numbers. */
export type DocumentList = 'News' | 'BigEvent' | 'NA' | 'Report' | 'MutiInfos';

/**
 * Texts are in one language, unlike those of a ResearchReport. The date has 8 digits for events
 * and notices, 14 for news and reports.
 */
interface SecurityDocument {
  id: string;
  /** 20260105, with a time behind it where it matters. */
  date: string;
  title: string;
  source: string;
  html: string;
  summary: string;
  /** Where the publisher shows it. */
  link?: string;
  attachment?: string;
  /** Nobody here may read it. */
  isRefused?: boolean;
}

const DAYS = 30;

/**
 * From 100 to 102 gives 2.00%; a fall has its minus sign, a rise no plus.
 */
const percent = (close: number, before: number) => `${((close / before - 1) * 100).toFixed(2)}%`;

/** One in ten is withheld by its publisher; one has everything that a page of the web may carry. */
function newsBody(position: number, words: string, security: Security, close: number): string {
  if (position % 10 === 4) return '<p>正文受版权限制，请访问原文链接。</p>';
  if (position % 10 !== 0) return `<p>${words}</p>\n    <p>成交与前一日大致持平，市场关注后续公告。</p>`;
  return `<p onclick="alert(1)">${words}<a href="https://news.example/more">查看更多</a></p>
    <script>document.title = 'taken over'</script>
    <table><tbody><tr><th>名称</th><th>收盘</th></tr><tr><td>${security.name}</td><td>${close}</td></tr></tbody></table>
    <img src="https://news.example/chart.png" alt="走势图">`;
}

function newsOf(security: Security): SecurityDocument[] {
  const { code, name } = security;
  return pastDays(security)
    .slice(-DAYS)
    .map(({ previousClose, close }, index) => {
      // The oldest of the 30 days is position 30, the newest position 1. This fits the dates only
      // if pastDays gives at least DAYS entries. The last digit picks the special cases: 4 has a
      // notice and a link in place of the text, 0 the rich page, 7 is refused.
      const position = DAYS - index;
      const day = dateText(tradingDay(position));
      const change = percent(close, previousClose);
      const title = `${name}收于${close}，涨跌幅${change}`;
      return {
        id: `${code}-news-${day}`,
        date: `${day}${String(1500 + (index % 50))}00`,
        title,
        source: '市场日报',
        summary: title,
        html: newsBody(position, `${name}在${day}收于${close}，较前一日${change}。`, security, close),
        link: position % 10 === 4 || position % 10 === 0 ? `https://news.example/${code}/${day}` : undefined,
        isRefused: position % 10 === 7,
      };
    });
}

const EVENTS = ['股东大会', '定期报告披露', '限售股解禁', '分红派息', '机构调研'];
const NOTICES = ['董事会决议公告', '关于回购股份进展的公告', '年度权益分派实施公告', '业绩说明会预告'];
const FUND_PAPERS = ['年度报告', '关于增聘基金经理的公告', '季度报告', '基金产品资料概要更新'];
const PRODUCT_PAPERS = ['季度投资管理报告', '产品说明书', '收益分配公告', '风险揭示书', '费率优惠公告'];

const otherDocuments = (
  security: Security,
  kind: string,
  count: number,
  write: (position: number) => Pick<SecurityDocument, 'title' | 'source'>,
): SecurityDocument[] =>
  Array.from({ length: count }, (_, index) => {
    // As with the reports, each position keeps to its own ten trading days: position 1 lies 2 to
    // 10 days back, position 12 lies 112 to 120.
    const position = count - index;
    // Somewhere within its own ten days.
    const day = dateText(
      tradingDay(position * 10 - Math.floor(9 * chance(`${security.code} ${kind} ${position}`))),
    );
    const { title, source } = write(position);
    // Notices have the security's name in their title already, events don't; this puts it in front
    // only where it is lacking.
    const words = title.includes(security.name) ? `${title}。` : `${security.name}：${title}。`;
    return {
      id: `${security.code}-${kind}-${day}-${position}`,
      date: day,
      title,
      source,
      summary: words,
      html: `<p>${words}</p><p>以上内容以正式披露为准。</p>`,
    };
  });

function papersOf({ kind }: Security): [titles: string[], source: string] {
  if (kind === 'bank') return [PRODUCT_PAPERS, '理财公司'];
  // The pattern looks at the beginning only, so etfhk, etfus and fundindex get the papers of funds
  // too.
  return /^(etf|fund|money)/.test(kind) ? [FUND_PAPERS, '基金公司'] : [NOTICES, '交易所'];
}

const writers: Record<DocumentList, (security: Security) => SecurityDocument[]> = {
  News: newsOf,
  // The four newest news items keep their news ids, so findSecurityDocument finds them in the full
  // list.
  MutiInfos: (security) => newsOf(security).slice(-4),
  BigEvent: (security) =>
    otherDocuments(security, 'event', 12, (position) => ({
      title: EVENTS[position % EVENTS.length],
      source: EVENTS[position % EVENTS.length],
    })),
  NA: (security) =>
    otherDocuments(security, 'notice', 12, (position) => {
      const [titles, source] = papersOf(security);
      return { title: `${security.name}${titles[position % titles.length]}`, source };
    }),
  // Keeps the ids of reportsOn, so findReport knows them too. The two zeros add seconds:
  // 202601050830 becomes 20260105083000.
  Report: (security) =>
    reportsOn(security).map(({ id, date, title, broker, html }) => ({
      id,
      date: `${date}00`,
      title: title[0],
      source: broker[0],
      summary: title[0],
      html: html[0],
    })),
};

/** Oldest first. */
export function documentsOf(zoltCode: unknown, list: DocumentList): SecurityDocument[] {
  // Any value may come in; undefined turns into a word that is no code and ends in an empty list.
  const security = findSecurity(String(zoltCode));
  return security ? writers[list](security) : [];
}

export function findSecurityDocument(id: string): SecurityDocument | undefined {
  // The code ends at the first marker: 0700.HK-notice-20260105-3 gives 0700.HK and notice, hence
  // the list NA. Without a match code is undefined, so kind is used only when it is one of the
  // four words. Unlike findReport, this minds capitals.
  const [, code, kind] = /^(.+?)-(news|event|notice|report)-/.exec(id) ?? [];
  const lists = { news: 'News', event: 'BigEvent', notice: 'NA', report: 'Report' } as const;
  return code
    ? documentsOf(code, lists[kind as keyof typeof lists]).find((document) => document.id === id)
    : undefined;
}

/*
 * Answers with hot topics, the most traded stocks and short reasons for price moves, worked out
 * from present quotes and sector membership. Most lists pass through byTurnover and are then cut
 * to a limit. The reasons are put together by reasonFor from the day's change and the security's
 * sector, without stored texts.
 */
import { hotTopics } from '../../market/hotTopics';
import { quoteOf } from '../../market/prices';
import { findSecurity, securities, sectorMembers, sectorName, type Security } from '../../market/securities';
import { Reply, signedIn, type Service } from '../../service';
import { userOfSession } from '../../world';

const done = (data: unknown) => ({ code: 0, success: true, message: '', data });
const refused = (message: string) => ({ code: 400, success: false, message });

/**
 * The change since the previous close as text: 10.5 after 10 gives "5.00".
 */
const percentOf = (security: Security) => {
  const { close, previousClose } = quoteOf(security);
  return ((close / previousClose - 1) * 100).toFixed(2);
};

/**
 * Reads each turnover once before sorting, so a comparison does not ask for quotes again, and
 * sorts a new array instead of the one passed in.
 */
const byTurnover = (securities: Security[]) =>
  securities
    .map((security) => ({ security, turnover: quoteOf(security).turnover }))
    .sort((a, b) => b.turnover - a.turnover);

const related = (security: Security) => ({
  zoltCode: security.code,
  zoltName: security.name,
  changeRate: percentOf(security),
});

const MOST_TOPICS = 30;
const MOST_STOCKS = 20;
const MOST_REASONS = 50;

function topicsOn(page: number, size: number) {
  return hotTopics
    .slice((page - 1) * size, page * size)
    .map(([code, title, titleEn, summary, summaryEn], row) => {
      const index = findSecurity(code);
      // The id follows the topic's place in the whole list: row 0 of page 2 with 10 a page is 3001
      // + 10 + 0 = 3011, the same as row 10 on a page of 20.
      return {
        id: 3001 + (page - 1) * size + row,
        title,
        titleEn,
        summary,
        summaryEn,
        relatedIndices: index ? [related(index)] : [],
        relatedStocks: byTurnover(sectorMembers(code)).map(({ security }) => related(security)),
      };
    });
}

const markets: Record<string, Security['kind']> = { CN: 'cn', HK: 'hk', US: 'us' };

/** A sentence for the price and one for the sector that moves with it. */
function reasonFor(security: Security) {
  const sector = findSecurity(security.sectors.at(-1) ?? '');
  // Uses the rounded percentage, so no change and a fall too small to show, such as -0.004, both
  // count as rising.
  const isUp = Number(percentOf(security)) >= 0;
  return {
    reason: `${sector ? `${sectorName(sector)}板块` : '所在市场'}${isUp ? '走强，资金流入' : '回调，资金流出'}`,
    reasonEn: `${sector?.nameEn ?? 'Its market'} ${isUp ? 'rises, and money flows in' : 'falls, and money flows out'}`,
  };
}

const BASE = '/api/assets/qelm';
type Fields = Record<string, unknown>;

/** What the research platform says about the market. */
export const service: Service = {
  routes: {
    [`POST ${BASE}/hotEvent/list`]: signedIn(({ body }) => {
      const { pageNo, pageSize } = Object(body) as Record<string, number>;
      // Missing or non-numeric values fail these comparisons and are refused too. A page past the
      // end is allowed and gives an empty list.
      if (!(pageNo >= 1 && pageSize >= 1 && pageSize <= MOST_TOPICS)) return refused('分页参数有误');
      return done({ list: topicsOn(pageNo, pageSize), total: hotTopics.length });
    }),
    [`POST ${BASE}/home/hot/stock/list`]: signedIn(({ body }) => {
      const kind = markets[String((Object(body) as Fields).region)];
      if (!kind) return refused('不支持的市场');
      const ranked = byTurnover(securities.filter((security) => security.kind === kind));
      return done(
        ranked.slice(0, MOST_STOCKS).map(({ security }) => ({
          f_001: security.code,
          f_002: security.name,
          reason: reasonFor(security).reason,
        })),
      );
    }),
    [`POST ${BASE}/home/short-easy`]: signedIn(({ body }) => {
      const { zoltCodes, templateId } = Object(body) as Fields;
      // An empty list of codes passes; the template only has to be named, and its value changes
      // nothing.
      if (!Array.isArray(zoltCodes) || zoltCodes.length > MOST_REASONS || !templateId)
        return refused('参数有误');
      // Unknown codes drop out and the rest keep their order, so the answer can be shorter than
      // the request and has to be matched by code.
      const known = zoltCodes.flatMap((code) => findSecurity(String(code)) ?? []);
      return done(known.map((security) => ({ zoltCode: security.code, ...reasonFor(security) })));
    }),
    // It knows the reader by the form alone.
    'POST /Mob.Qarn.Web/api/getStockRankingBySectors': ({ body }) => {
      const form = new URLSearchParams(String(body));
      // This path is not wrapped in signedIn, so the session check has to happen here, before any
      // data is read.
      if (!userOfSession(form.get('sessionId') ?? '')) return new Reply(401, { status: 1 });
      // A sector without members yields status 1 and an empty list. Heat is the turnover in units
      // of ten thousand: 123456789 becomes 12346.
      const ranked = byTurnover(sectorMembers(form.get('sectors') ?? ''));
      return {
        status: ranked.length ? 0 : 1,
        data: ranked.slice(0, MOST_STOCKS).map(({ security, turnover }, row) => ({
          zoltCode: security.code,
          heat: Math.round(turnover / 10_000),
          ranking: row + 1,
        })),
      };
    },
  },
};

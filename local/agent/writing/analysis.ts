import { sectorName, type Security } from '../../market/securities';
import {
  factsOf,
  nameOf,
  peersOf,
  percentText,
  priceText,
  sectorOf,
  sumText,
  wording,
  type Facts,
  type Language,
} from './facts';

const median = (values: number[]) => {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length / 2)];
};

export const moveText = (percent: number, language: Language): string => {
  const size = `${Math.abs(percent).toFixed(2)}%`;
  const say = wording(language);
  if (Math.abs(percent) < 0.005) return say('持平', 'unchanged');
  return percent > 0 ? say(`涨 ${size}`, `up ${size}`) : say(`跌 ${size}`, `down ${size}`);
};

/** What the averages say in a few words. */
export function verdict({ close, average20, average60 }: Facts, language: Language): string {
  const say = wording(language);
  if (close >= average20 && close >= average60)
    return average20 >= average60
      ? say('上升趋势仍然完整', 'the uptrend is intact')
      : say('刚刚转强，还需要时间确认', 'it has just turned up and needs time to confirm');
  if (close < average20 && close < average60)
    return average20 < average60
      ? say('仍处在下行趋势中', 'it is still trending down')
      : say('刚刚转弱，支撑正在接受考验', 'it has just weakened and support is being tested');
  return close >= average20
    ? say('短线回稳，中期压力还没有解除', 'it is steadier in the short run, with pressure left from above')
    : say('短线走弱，中期支撑还在', 'it is soft in the short run, with support left below');
}

export function trendText(facts: Facts, language: Language): string {
  const { security, average20, average60, month, quarter, close } = facts;
  const [short, long] = [average20, average60].map((mean) => priceText(security, mean, language));
  const side = (mean: number) =>
    close >= mean ? wording(language)('高于', 'above') : wording(language)('低于', 'below');
  const agree = side(average20) === side(average60);
  return wording(language)(
    `现价${side(average20)} 20 日均线（${short}）${agree ? '和' : `，${side(average60)}`} 60 日均线（${long}）；近 20 日 ${percentText(month)}，近 60 日 ${percentText(quarter)}`,
    `the price is ${side(average20)} its 20-day average (${short}) ${agree ? 'and' : `but ${side(average60)}`} its 60-day average (${long}); ${percentText(month)} over 20 days, ${percentText(quarter)} over 60`,
  );
}

export function positionText({ security, close, yearHigh, yearLow }: Facts, language: Language): string {
  const price = (value: number) => priceText(security, value, language);
  const below = ((1 - close / yearHigh) * 100).toFixed(1);
  const above = ((close / yearLow - 1) * 100).toFixed(1);
  return wording(language)(
    `比一年高点（${price(yearHigh)}）低 ${below}%，比一年低点（${price(yearLow)}）高 ${above}%`,
    `${below}% below the year's high of ${price(yearHigh)}, ${above}% above its low of ${price(yearLow)}`,
  );
}

export function activityText({ turnover, pace }: Facts, language: Language): string {
  const say = wording(language);
  const mood =
    pace > 1.25
      ? say('明显放量', 'clearly busier than usual')
      : pace < 0.8
        ? say('比平时清淡', 'quieter than usual')
        : say('和平时相当', 'about as busy as usual');
  const rate = Math.round(pace * 100);
  return say(
    `已成交 ${sumText(turnover, language)}，按这个节奏全天约为 20 日均值的 ${rate}%，${mood}`,
    `${sumText(turnover, language)} traded so far, a pace of ${rate}% of the 20-day average, ${mood}`,
  );
}

/** Undefined for what has no earnings. */
export function valuationText({ security, earningsMultiple }: Facts, language: Language): string | undefined {
  if (!earningsMultiple) return undefined;
  const others = peersOf(security)
    .slice(1)
    .flatMap((peer) => factsOf(peer).earningsMultiple ?? []);
  const usual = median(others);
  const own = earningsMultiple.toFixed(1);
  if (!usual) return wording(language)(`市盈率（TTM）${own} 倍`, `${own} times trailing earnings`);
  const gap = Math.round(Math.abs(earningsMultiple / usual - 1) * 100);
  const cheaper = earningsMultiple < usual;
  return wording(language)(
    `市盈率（TTM）${own} 倍，同业中位数 ${usual.toFixed(1)} 倍，${cheaper ? '低' : '高'} ${gap}%`,
    `${own} times trailing earnings against a peer median of ${usual.toFixed(1)}, ${gap}% ${cheaper ? 'cheaper' : 'dearer'}`,
  );
}

/** Undefined for what belongs to no sector. */
export function sectorText({ security, changePercent }: Facts, language: Language): string | undefined {
  const sector = sectorOf(security);
  if (!sector) return undefined;
  const today = factsOf(sector).changePercent;
  const lead = changePercent - today;
  const size = Math.abs(lead).toFixed(2);
  const name = nameOf(security, language);
  const place =
    Number(size) === 0
      ? wording(language)(`${name}与它同步`, `which leaves ${name} level with it`)
      : wording(language)(
          `${name}${lead > 0 ? '跑赢' : '跑输'} ${size} 个百分点`,
          `which leaves ${name} ${size} points ${lead > 0 ? 'ahead' : 'behind'}`,
        );
  return wording(language)(
    `${sectorName(sector)}指数今日${moveText(today, language)}，${place}`,
    `the ${sector.nameEn} index is ${moveText(today, language)} today, ${place}`,
  );
}

/** The two levels that would change the picture, the nearer one first. */
export function watchText({ security, average20, average60, close }: Facts, language: Language): string[] {
  const say = wording(language);
  const price = (value: number) => priceText(security, value, language);
  const near = say(`20 日均线 ${price(average20)}`, `The 20-day average, ${price(average20)}`);
  const far = say(`60 日均线 ${price(average60)}`, `The 60-day average, ${price(average60)}`);
  const lines = [
    {
      level: average20,
      text:
        close >= average20
          ? say(
              `${near}：收盘跌破，说明短线资金开始离场。`,
              `${near}: a close below would say that short-term money is leaving.`,
            )
          : say(
              `${near}：放量站回，反弹才算有根基。`,
              `${near}: until it is reclaimed on volume, a bounce is only a bounce.`,
            ),
    },
    {
      level: average60,
      text:
        close >= average60
          ? say(
              `${far}：这是中期的底线，失守就该重新评估仓位。`,
              `${far}: the floor of the larger move; below it the position deserves a second look.`,
            )
          : say(
              `${far}：中期压力位，越过之前不宜追高。`,
              `${far}: the ceiling of the larger move; not a price to chase before it breaks.`,
            ),
    },
  ];
  return lines.sort((a, b) => Math.abs(close - a.level) - Math.abs(close - b.level)).map(({ text }) => text);
}

/** Securities beside each other; the first column names them. Sentences about them take `all`, since prices move on. */
export function comparison(
  list: readonly Security[],
  language: Language,
): { head: string[]; rows: string[][]; all: Facts[] } {
  const say = wording(language);
  const all = list.map(factsOf);
  const hasEarnings = all.some(({ earningsMultiple }) => earningsMultiple);
  const hasValue = all.some(({ marketValue }) => marketValue);
  return {
    all,
    head: [
      say('名称', 'Name'),
      say('现价', 'Price'),
      say('今日', 'Today'),
      say('近 20 日', '20 days'),
      ...(hasEarnings ? [say('市盈率', 'P/E')] : []),
      ...(hasValue ? [say('总市值', 'Market value')] : []),
    ],
    rows: all.map((facts) => [
      nameOf(facts.security, language),
      priceText(facts.security, facts.close, language),
      percentText(facts.changePercent),
      percentText(facts.month),
      ...(hasEarnings ? [facts.earningsMultiple?.toFixed(1) ?? '--'] : []),
      ...(hasValue ? [facts.marketValue ? sumText(facts.marketValue, language) : '--'] : []),
    ]),
  };
}

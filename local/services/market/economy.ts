/*
 * Gives economic indicators as made-up series of 24 values around a set level. The table is parsed
 * once at load into a map by id; a request then looks up its ids, works out the dates from today
 * and the frequency, and draws one value per date. Language changes just the unit and the
 * frequency mark, not the numbers.
 */
import { dice, swing } from '../../market/chance';
import { dateText, tradingDay } from '../../market/sessions';
import { signedIn, type Service } from '../../service';

interface Series {
  unit: string;
  freq: '年' | '季' | '月' | '周';
  /** Around which its values lie, and how far they go. */
  level: number;
  reach: number;
}

/** id, frequency, unit, level and reach. */
const table = `
M0000612 月 % 0.4 0.5;M0001227 月 % -2.2 0.9;M0017126 月 % 49.8 0.6;M0039354 季 % 4.9 0.4;M0000541 季 % 5.1 0.2
M0000545 月 % 5.6 0.7;M0000273 月 % 1.2 1.6;M5650805 月 % 5.1 0.1;M0001428 月 亿元 43200 1900;M0000607 月 % 4.4 3.1
M0000609 月 % 1.3 2.4;M0000610 月 亿美元 1015 90;M0001385 月 % 8.2 0.4;M5525755 月 亿元 24800 8100;M0009970 月 亿元 2704000 9000
G0000027 月 % 2.9 0.2;G0002323 月 % 48.7 0.6;G0000006 季 % 2.4 1.3;G0000070 月 千人 92 70;G0000067 月 % 4.4 0.1
G0002433 周 人 224000 9000;G1100004 月 % 2.8 0.1;G0002325 月 点 96.4 4;G1140820 月 点 -0.3 0.4;G0000015 月 百万美元 -59600 8000
G8434942 月 十亿美元 38400 200;G0001699 月 % 3.9 0.2;G1254021 月 % 2.9 0.3;G1200007 月 % 2.7 0.3;G0000928 季 % 0.6 0.9
G1000115 月 点 100.2 0.3;G0001054 月 点 36.8 1.2;G0001029 月 % 2.6 0.1;G1500815 月 % 2.2 0.2;G1500009 月 % -1.6 0.7
G0007980 季 % 0.3 0.3;G1000151 月 点 100.6 0.3;G0008057 月 点 -23.4 1.3;G0008042 月 % 6.3 0.1;G1400632 月 % 1.0 0.2
G1400001 月 % -0.2 0.6;G0008073 季 % 0.8 0.3;G1000150 月 点 99.7 0.3;G0008140 月 点 89.4 1.4;G0008126 季 % 7.6 0.1`;

/**
 * Trimming removes the line break at the start, which would otherwise add an empty entry.
 * "M0039354 季 % 4.9 0.4" becomes a quarterly series in percent with level 4.9 and reach 0.4;
 * fields are split at single spaces, so a unit can't contain one.
 */
const series = new Map(
  table
    .trim()
    .split(/[;\n]/)
    .map((entry) => {
      const [id, freq, unit, level, reach] = entry.split(' ');
      return [id, { freq, unit, level: Number(level), reach: Number(reach) } as Series];
    }),
);

const freqsEn = { 年: 'Y', 季: 'Q', 月: 'M', 周: 'W' };
const unitsEn: Partial<Record<string, string>> = {
  亿元: '100M CNY',
  亿美元: '100M USD',
  千人: 'K',
  人: '',
  点: '',
  百万美元: 'M USD',
  十亿美元: 'B USD',
};

/**
 * Length of a span in months. The 0 for weeks completes the table; datesOf returns before it would
 * divide by it.
 */
const months = { 年: 12, 季: 3, 月: 1, 周: 0 };
const COUNT = 24;

/** The last days of the spans that are over, newest last. */
function datesOf(freq: Series['freq']): string[] {
  // Weeks are steps of five trading days, from 120 back down to 5 back, so the current week is
  // left out.
  if (freq === '周')
    return Array.from({ length: COUNT }, (_, back) => dateText(tradingDay(5 * (COUNT - back))));
  const today = new Date();
  const span = months[freq];
  // First month of the span that is still running. In August a quarter gives 3 * floor(7 / 3) = 6,
  // which is July counted from 0.
  const begun = span * Math.floor(today.getUTCMonth() / span);
  // Day 0 of a month is the last day of the month before. With begun at 6 the newest date is 30
  // June and the one before it 31 March; negative months roll back into earlier years. UTC
  // throughout keeps the host's time zone from moving a date.
  return Array.from({ length: COUNT }, (_, place) =>
    dateText(Date.UTC(today.getUTCFullYear(), begun - span * (COUNT - 1 - place), 0)),
  );
}

function modelOf(id: string, lan: unknown) {
  const known = series.get(id);
  if (!known) return [];
  const { unit, freq, level, reach } = known;
  const draw = dice(`economy ${id}`);
  // Large figures are written whole and small ones with two decimals: 43200 has none, while 4.9 is
  // written as 4.90. toFixed makes the values text.
  const digits = Math.abs(level) > 1000 ? 0 : 2;
  const values = datesOf(freq).map((date) => ({
    date,
    value: (level + reach * swing(draw)).toFixed(digits),
  }));
  const isEnglish = lan === 'EN';
  return [
    {
      indexCode: id,
      indexUnit: isEnglish ? (unitsEn[unit] ?? unit) : unit,
      freq: isEnglish ? freqsEn[freq] : freq,
      values,
    },
  ];
}

/** What statistical offices count. */
export const service: Service = {
  routes: {
    'POST /api/assets/economy/indicators': signedIn(({ body }) => {
      const { ids, lan } = Object(body) as { ids?: unknown; lan?: unknown };
      // The language must be exactly CN or EN. Unknown ids are no error: modelOf gives an empty
      // list for them, and flatMap drops it, so the answer may be shorter than the request.
      const isKnown = Array.isArray(ids) && (lan === 'CN' || lan === 'EN');
      return isKnown
        ? { code: 0, success: true, data: ids.flatMap((id) => modelOf(String(id), lan)) }
        : { code: 400, success: false, message: 'ids and lan are required' };
    }),
  },
};

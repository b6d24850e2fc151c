/*
 * Turns raw report values into table cell content, either plain strings or small React elements.
 * While the module loads it asks the host for one display setting and fixes from it which CSS
 * class marks a rise and which a fall. The number formatters get their text from numberRender or
 * percentRender, then pick a class, an arrow or a background from the sign or size of a number.
 * Values that can't be shown mostly end as NOTHING. The formatters keep no state between calls.
 */
import type { CSSProperties, ReactNode } from 'react';
import { dateLib } from '~/app/base/text/dateLib';
import { requestCmd } from '~/app/host/zlobject';
import { iconPaths } from '~/ui/icons/iconPaths';
import { LineIcon } from '~/ui/icons/LineIcon';
import { NOTHING, numberRender, percentRender, toNumber } from './numberRender';
import './cellFormatters.css';

/** The terminal's setting for who sees rises in green. Everywhere else they are red. */
function readRedRise(): boolean {
  // The reply carries its result as JSON text, which is parsed separately below.
  const answer = requestCmd(JSON.stringify({ func: 'querydata', isGlobal: '1', name: 'syscfg' }));
  try {
    const { RedRaise } = JSON.parse((answer as { result: string }).result) as { RedRaise?: unknown };
    // A reply without the setting gives "UNDEFINED", which counts as red; only "no" in upper or
    // lower case switches to green.
    return String(RedRaise).toUpperCase() !== 'NO';
  } catch {
    // A reply that is missing or can't be parsed lands here and gives the default, red.
    return true;
  }
}

/**
 * Read once at load, so a setting changed later has no effect until the module is loaded again.
 */
const redRise = readRedRise();
const [RISE, FALL] = redRise ? ['txt-red', 'txt-green'] : ['txt-green', 'txt-red'];

/**
 * Infinity passes this check, so callers that can't use it test Number.isFinite as well.
 */
const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value);
const hasText = (value: unknown): value is string => typeof value === 'string' && value !== '';
const textOr = (value: unknown) => (hasText(value) ? value : NOTHING);

/**
 * A missing className is how callers recognise "no trend". Zero, NaN and the text "-0.00" all end
 * there, since neither comparison holds for them.
 */
function trendOf(direction: unknown): { className?: string; arrow: string } {
  const number = Number(direction);
  if (number > 0) return { className: RISE, arrow: '↑' };
  return number < 0 ? { className: FALL, arrow: '↓' } : { arrow: '' };
}

/**
 * The caller's style is spread last and can therefore override the nowrap.
 */
const noWrap = (content: ReactNode, style?: CSSProperties, className?: string) => (
  <span className={className} style={{ whiteSpace: 'nowrap', ...style }}>
    {content}
  </span>
);

/** Fills its cell of the table. */
const heatCell = (text: string, background?: string, color?: string) => (
  <div className="report-heat-cell" style={{ background, color }}>
    {text}
  </div>
);

/** Up to which value each colour reaches. */
const LEVELS: [limit: number, colour: string][] = [
  [16.67, '#00aec7'],
  [33.34, '#3dc1d4'],
  [50.01, '#86dbeb'],
  [66.68, '#f4b9b9'],
  [83.35, '#ee8789'],
  [100, '#eb5c5e'],
];
/** In steps of 0.5, the last one for all beyond. */
const RISES = ['#f4b9b9', '#ee8789', '#eb5c5e', '#e22c2f', '#c91818', '#ac1116'];
const FALLS = ['#d1ebdb', '#b1ddc2', '#77ca97', '#48b16f', '#179b4a', '#107f3a'];

const FLAME = 'M12 3c1 4 6 6 6 11a6 6 0 0 1-12 0c0-2 1-4 2-5 0 2 1 3 2 3 1-3 0-6 2-9Z';

/**
 * The label gives the count out of five, so count has to stay between 1 and 5; both callers see to
 * that.
 */
const icons = (path: string, count: number, size: number, style?: CSSProperties) => (
  <span role="img" aria-label={`${count}/5`} style={style}>
    {Array.from({ length: count }, (_, place) => (
      <LineIcon key={place} path={path} size={size} isFilled />
    ))}
  </span>
);

/** 0.00123 and three digits give [0.00123, 5]: zeros behind the point don't count. */
function toFixedNumber(value: unknown, digits = 3, minDigits = 3): [number | null, number] {
  const number = toNumber(value);
  if (!isNumber(number) || !Number.isFinite(number)) return [null, 0];
  // A fixed number of decimals avoids notation like 1e-7, in which the zeros could not be counted.
  // Whole numbers don't match and count no zeros. 0.0456 has one zero, so 1 + 3 = 4 decimals are
  // kept; 12.3456 has none and becomes 12.346.
  const [, zeros = ''] = /\.(0*)[1-9]/.exec(Math.abs(number).toFixed(20 - digits)) ?? [];
  const decimals = Math.max(zeros.length + digits, minDigits);
  return [Number(number.toFixed(decimals)), decimals];
}

/** How reports write the cells of their tables. */
export const cellFormatters = {
  redRise,
  numberRender,
  percentRender,
  toFixedNumber,

  defaultRender: (value: string | number | null | undefined) => (
    <div className="default ellipsis" title={String(value ?? '')}>
      {value === '' || value === null || value === undefined ? NOTHING : value}
    </div>
  ),
  nullableRender: (value: unknown, digits = 2, thousands = true) => numberRender(value, digits, thousands),
  /** Short numbers are rounded, longer ones are shown as they are. */
  percentRender2(value: unknown, digits = 2, thousands = true): string {
    // Length is counted on the written number, with point and minus sign: 1.5 has three characters
    // and becomes "1.50%", while 12.5 has four and stays "12.5%". Long numbers get no thousands
    // separators here.
    const number = toNumber(value);
    return isNumber(number) && Number.isFinite(number) && String(number).length > 3
      ? `${number}%`
      : percentRender(value, digits, thousands);
  },
  percentNoWrapRender(
    value: unknown,
    digits = 2,
    thousands = true,
    style?: CSSProperties,
    colour = false,
  ): ReactNode {
    const number = toNumber(value);
    if (!isNumber(number)) return textOr(value);
    const text = `${numberRender(number, digits, thousands)}%`;
    return noWrap(text, style, colour ? trendOf(number).className : undefined);
  },
  percentMergeRender(one: unknown, other: unknown, digits = 2, thousands = true): string {
    // Compared as numbers, so "5" and 5 merge into "5.00%", while 1 and 2 give "1.00%-2.00%".
    const [from, to] = [toNumber(one), toNumber(other)];
    if (!isNumber(from) || !isNumber(to)) return NOTHING;
    const text = percentRender(from, digits, thousands);
    return from === to ? text : `${text}-${percentRender(to, digits, thousands)}`;
  },
  minmaxRender(value: unknown, list: readonly number[] = [], digits = 2, thousands = true): ReactNode {
    if (!isNumber(value) || !list.length) return NOTHING;
    const text = numberRender(value, digits, thousands);
    // The greatest is tested first, so a value that is both greatest and least, as in a list of
    // equal numbers, takes the FALL class.
    if (value === Math.max(...list)) return <span className={FALL}>{text}</span>;
    return value === Math.min(...list) ? <span className={RISE}>{text}</span> : text;
  },
  redLevelRender(value: unknown, digits = 2, thousands = true, suffix = '') {
    const text = numberRender(value, digits, thousands);
    // The level is read back from the finished text, so that colour and shown number agree: 16.674
    // is shown as 16.67 and still gets the first colour. Separators must go first, or Number would
    // give NaN.
    const level = Number(text.replace(/,/g, ''));
    // The first limit that fits wins, so LEVELS must stay in ascending order. Zero, negatives,
    // "--" and levels above 100 get no background.
    const [, colour] = (level > 0 && LEVELS.find(([limit]) => level <= limit)) || [];
    return heatCell(text + suffix, colour);
  },
  redAndGreenLevelRender(value: unknown, direction: number, digits = 2, thousands = true, suffix = '') {
    const colours = direction > 0 ? RISES : FALLS;
    // Direction 0.7 gives 1.4 steps, rounded up to level 2; 3.2 would give 7 and is held at 6.
    // Direction 0 gives level 0, which finds no colour below.
    const level = Math.min(Math.ceil(Math.abs(direction) / 0.5), colours.length);
    // The last two colours, levels 5 and 6, get white text.
    const isDark = level > colours.length - 2;
    const text = numberRender(value, digits, thousands) + suffix;
    return heatCell(text, colours[level - 1], isDark ? '#fff' : undefined);
  },
  signedNumberRender(
    value: unknown,
    digits = 2,
    thousands = true,
    suffix = '',
    arrow = false,
    arrowOnly = false,
  ): ReactNode {
    if (!isNumber(value)) return NOTHING;
    const text = numberRender(value, digits, thousands) + suffix;
    // Judged by the rounded value, so that 0.004 shown as "0.00" gets neither colour nor arrow.
    const trend = trendOf(value.toFixed(digits));
    if (!trend.className) return text;
    const sign = arrow || arrowOnly ? trend.arrow : '';
    return arrowOnly ? (
      <span>
        {text}
        <span className={trend.className}>{sign}</span>
      </span>
    ) : (
      <span className={trend.className}>{text + sign}</span>
    );
  },
  signedNegativeNumberRender(
    value: unknown,
    digits = 2,
    thousands = true,
    suffix = '',
    arrow = false,
  ): ReactNode {
    if (!isNumber(value)) return NOTHING;
    const trend = trendOf(value.toFixed(digits));
    const text = numberRender(value, digits, thousands) + suffix + (arrow ? trend.arrow : '');
    // Rises stay uncoloured, but keep their arrow if one was asked for.
    return trend.className === FALL ? <span className={FALL}>{text}</span> : text;
  },
  signedNumberRenderByDirection(
    value: unknown,
    digits = 2,
    thousands = true,
    suffix = '',
    direction = 0,
  ): ReactNode {
    const text = numberRender(value, digits, thousands) + suffix;
    // Colour and arrow follow the separate direction, not the sign of the shown value.
    const { className, arrow } = trendOf(direction);
    if (!className) return text;
    return (
      <span className={className}>
        {text}
        <span style={{ position: 'relative', top: -5, marginLeft: 7 }}>{arrow}</span>
      </span>
    );
  },
  signedNumberWithArrowRender(value: unknown, digits = 2, thousands = true, direction = 0) {
    const { className, arrow } = trendOf(direction);
    return <span className={className}>{percentRender(value, digits, thousands) + arrow}</span>;
  },
  nowrapRender: (value: unknown, digits = 2, thousands = true, style?: CSSProperties) =>
    noWrap(numberRender(value, digits, thousands), style),
  fixedNumberRender(value: unknown, digits = 3, minDigits = 3): string {
    // The decimals are passed on to numberRender, whose default of two would cut 0.00123 to
    // "0.00".
    const [number, decimals] = toFixedNumber(value, digits, minDigits);
    return number === null ? NOTHING : numberRender(number, decimals);
  },

  hotRender(value: unknown): ReactNode {
    // The comparison with NOTHING catches infinite numbers and the sentinels for "no value", which
    // isNumber lets through.
    if (!isNumber(value) || value === 0 || numberRender(value) === NOTHING) return NOTHING;
    const heat = Math.floor(value);
    // Heat is cut to a whole number first, so 20.9 gives one flame and 21 gives two; above 80
    // there are five. Values between 0 and 1 and negatives give none, and the cell stays blank.
    const flames = heat < 1 ? 0 : 1 + [20, 40, 60, 80].filter((limit) => heat > limit).length;
    return flames ? icons(FLAME, flames, 15) : null;
  },
  starRender(value: unknown, style?: CSSProperties): ReactNode {
    // Rounds, so 4.4 shows four stars, and 5.5 becomes 6 and falls out of the range.
    const stars = Math.round(Number(value));
    return stars >= 1 && stars <= 5 ? icons(iconPaths.star, stars, 18, style) : NOTHING;
  },
  starBoardRender(value: unknown): ReactNode {
    // Cuts instead of rounding: 4.9 shows four stars.
    const stars = Math.trunc(Number(value));
    // Written as a negation so that NaN ends here, too.
    if (!(stars >= 1 && stars <= 5)) return '-';
    return <span style={{ color: '#fa2832', fontSize: 11 }}>{'★'.repeat(stars)}</span>;
  },

  dateRender: (text: unknown, inFormat: string, outFormat: string): string =>
    hasText(text) ? dateLib(text, inFormat).format(outFormat) : String(text ?? NOTHING),
  dateQuarterRender(text: unknown, inFormat: string): string {
    if (!hasText(text)) return String(text ?? NOTHING);
    const date = dateLib(text, inFormat);
    // Months count from 0, so month 2 gives Q1 and month 9 gives Q4.
    return `${date.year()}Q${Math.floor(date.month() / 3) + 1}`;
  },

  // React inserts the text as text, so tags in it show up as written; pre-wrap keeps its line
  // breaks.
  htmlRender: (text?: string) => <div style={{ whiteSpace: 'pre-wrap' }}>{textOr(text)}</div>,
  ellipsisRender: (text?: string, width: number | string = 100) => (
    <div className="txt-ellipsis" style={{ width }} title={text}>
      {textOr(text)}
    </div>
  ),
  ellipsisHtmlRender: (title: string, text: ReactNode) => (
    <div className="txt-ellipsis" title={title}>
      {text}
    </div>
  ),
  // Zero is let through explicitly: 0 with "%" gives "0%".
  suffixRender: (value: string | number | null | undefined, suffix = ''): string =>
    value || value === 0 ? `${value}${suffix}` : NOTHING,
  cellRender: (content: ReactNode, width: number | string = 'auto') => <div style={{ width }}>{content}</div>,
};

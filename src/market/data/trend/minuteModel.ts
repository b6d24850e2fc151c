import { keepEqual } from '~/app/base/records/keepEqual';
import { fallbackTradeTimeProfile, type TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { slotIndexIn, tradingMarketOf } from '../calendar/tradingSessionCalendar';
import {
  at,
  isPositive,
  LEAST_RANGE,
  PRICE_BOTTOM,
  PRICE_HEIGHT,
  PRICE_TOP,
  sessionX,
  toneOf,
  VOLUME_BOTTOM,
  VOLUME_HEIGHT,
  WIDTH,
  type ChartLabel,
  type ChartTick,
  type Tone,
} from './chartPlot';
import type { MinutePoint } from './trendPoints';

interface MappedMinute {
  point: MinutePoint;
  x: number;
  y: number;
  /** The mean of all prices up to this one. */
  avgPrice: number;
  avgY: number;
  tone: Tone;
}

/** Paths of some of the points. */
export interface MinuteStrokes {
  line: string;
  maLine: string;
  area: string;
  volumeBars: Record<Tone, string>;
}

export interface MinuteChartModel {
  mapped: readonly MappedMinute[];
  /** All but the last point, in pieces of equal length: a new minute changes only the last one. */
  finished: readonly MinuteStrokes[];
  last: MinuteStrokes;
  /** The price whose change is 0 %. */
  baseline: number;
  ticks: (ChartTick & { changeRate: number; tone: Tone })[];
  axisTimeLabels: ChartLabel[];
  volumeTicks: ChartTick[];
  /** Tells whether another model's finished points can stay as they are. */
  scale: string;
}

interface MinuteInput {
  points: readonly MinutePoint[];
  market: string;
  zoltCode: string;
  preClose?: number;
  profile: TradeTimeProfile | null;
}

/** How prices and volumes become places. */
interface Scale {
  baseline: number;
  bottom: number;
  range: number;
  highestVolume: number;
  barWidth: number;
}

/** Points of a finished piece. */
const PIECE = 100;

const NOTHING: MinuteStrokes = { line: '', maLine: '', area: '', volumeBars: { up: '', down: '', flat: '' } };

const profileOf = ({ profile, market, zoltCode }: MinuteInput): TradeTimeProfile =>
  profile ?? fallbackTradeTimeProfile(tradingMarketOf(market, zoltCode));

function spreadAround(baseline: number, spread: number) {
  const bottom = baseline - 1.2 * spread;
  return { bottom, range: Math.max(2.4 * spread, LEAST_RANGE) };
}

function ticksOf({ baseline, bottom, range }: Pick<Scale, 'baseline' | 'bottom' | 'range'>) {
  return [0, 0.25, 0.5, 0.75, 1].map((part) => {
    const value = bottom + range * (1 - part);
    const changeRate = baseline === 0 ? 0 : ((value - baseline) / baseline) * 100;
    // The middle is the baseline itself, whatever its last decimals say.
    const tone = part === 0.5 ? 'flat' : toneOf(changeRate);
    return { y: PRICE_TOP + part * PRICE_HEIGHT, value, changeRate: part === 0.5 ? 0 : changeRate, tone };
  });
}

const volumeTicksOf = (highest: number): ChartTick[] => [
  { y: 276, value: highest },
  { y: 312, value: highest / 2 },
  { y: 348, value: 0 },
];

/** Nobody takes a scale for a price: without the last close there is none. */
function emptyModel(reference: number | undefined, axisTimeLabels: ChartLabel[]): MinuteChartModel {
  const isKnown = isPositive(reference);
  const baseline = isKnown ? reference : 1;
  return {
    mapped: [],
    finished: [],
    last: NOTHING,
    baseline,
    ticks: isKnown ? ticksOf({ baseline, ...spreadAround(baseline, 0.1 * baseline) }) : [],
    axisTimeLabels,
    volumeTicks: volumeTicksOf(1),
    scale: '',
  };
}

function scaleOf(points: readonly MinutePoint[], baseline: number, barWidth: number): Scale {
  let spread = Math.max(0.001 * Math.abs(baseline), LEAST_RANGE);
  let highestVolume = 1;
  for (const { price, volume = 0 } of points) {
    spread = Math.max(spread, Math.abs(price - baseline));
    highestVolume = Math.max(highestVolume, volume);
  }
  return {
    baseline,
    ...spreadAround(baseline, spread),
    highestVolume,
    barWidth: Math.max(1, Math.min(4, barWidth)),
  };
}

/** Draws the points from `from` on; the line begins at the point before them. */
function strokesOf(mapped: readonly MappedMinute[], from: number, to: number, scale: Scale): MinuteStrokes {
  if (to <= from) return NOTHING;
  const volumeBars = { up: '', down: '', flat: '' };
  const first = Math.max(0, from - 1);
  let line = '';
  let maLine = '';
  for (let index = first; index < to; index += 1) {
    const { x, y, avgY, tone, point } = mapped[index];
    const step = index === first ? 'M' : 'L';
    line += `${step}${at(x)} ${at(y)}`;
    maLine += `${step}${at(x)} ${at(avgY)}`;
    if (index < from) continue;
    const height = ((point.volume ?? 0) / scale.highestVolume) * VOLUME_HEIGHT;
    const width = at(scale.barWidth);
    volumeBars[tone] += `M${at(x - scale.barWidth / 2)} ${VOLUME_BOTTOM}h${width}v-${at(height)}h-${width}z`;
  }
  const area = `${line}L${at(mapped[to - 1].x)} ${PRICE_BOTTOM}L${at(mapped[first].x)} ${PRICE_BOTTOM}z`;
  return { line, maLine, area, volumeBars };
}

function drawPoints(
  points: readonly MinutePoint[],
  xOf: (point: MinutePoint, index: number) => number,
  scale: Scale,
  placement: string,
  previous: MinuteChartModel | undefined,
) {
  const { baseline, bottom, range, highestVolume, barWidth } = scale;
  const name = [placement, baseline, bottom, range, highestVolume, barWidth].join();
  const lastIndex = points.length - 1;
  const known = previous?.scale === name ? previous : undefined;
  const isKept = (index: number) => index < lastIndex && known?.mapped[index]?.point === points[index];
  let kept = 0;
  while (isKept(kept)) kept += 1;
  const mapped = known?.mapped.slice(0, kept) ?? [];
  const yOf = (price: number) => PRICE_TOP + (1 - (price - bottom) / range) * PRICE_HEIGHT;
  for (let index = mapped.length; index < points.length; index += 1) {
    const point = points[index];
    const before = mapped[index - 1];
    const avgPrice = before ? before.avgPrice + (point.price - before.avgPrice) / (index + 1) : point.price;
    const tone = toneOf(point.price - (before ? before.point.price : baseline));
    mapped.push({ point, x: xOf(point, index), y: yOf(point.price), avgPrice, avgY: yOf(avgPrice), tone });
  }
  const knownEnd = (known?.mapped.length ?? 0) - 1;
  const finished = Array.from({ length: Math.ceil(lastIndex / PIECE) }, (_, piece) => {
    const [from, end] = [piece * PIECE, (piece + 1) * PIECE];
    const to = Math.min(end, lastIndex);
    const stands = to <= kept && to === Math.min(end, knownEnd);
    return (stands && known?.finished[piece]) || strokesOf(mapped, from, to, scale);
  });
  const isSame =
    known && knownEnd === lastIndex && finished.every((piece, at) => piece === known.finished[at]);
  return {
    mapped,
    finished: isSame ? known.finished : finished,
    last: strokesOf(mapped, lastIndex, points.length, scale),
    baseline,
    ticks: ticksOf(scale),
    volumeTicks: volumeTicksOf(highestVolume),
    scale: name,
  };
}

/** One day around its previous close. `previous` is the model drawn before. */
export function buildMinuteModel(input: MinuteInput, previous?: MinuteChartModel): MinuteChartModel {
  const { slots, sessions, labels } = profileOf(input);
  const points = input.points.filter(({ price }) => Number.isFinite(price));
  const reference = isPositive(input.preClose)
    ? input.preClose
    : points.find(({ preClose }) => preClose !== undefined && Number.isFinite(preClose))?.preClose;
  const axisTimeLabels = labels.map(({ minuteOfDay, text, anchor }) => ({
    x: sessionX(minuteOfDay, sessions, 0, WIDTH),
    text,
    anchor,
  }));
  if (points.length === 0) return emptyModel(reference, axisTimeLabels);
  const inSlots = points.filter(({ time }) => slotIndexIn(time, slots) >= 0).length;
  const isSlotted = inSlots > 0;
  const step = points.length > 1 ? WIDTH / (points.length - 1) : WIDTH / 2;
  const xOf = ({ time }: MinutePoint, index: number) => {
    const slot = isSlotted ? slotIndexIn(time, slots) : -1;
    if (slot >= 0) return (slot / (slots.length - 1)) * WIDTH;
    return points.length > 1 ? step * index : step;
  };
  const barWidth = WIDTH / (isSlotted ? slots.length : points.length);
  const scale = scaleOf(points, isPositive(reference) ? reference : points[0].price, barWidth);
  // Points without a slot lie where their number puts them, and move with every new one.
  const spread = inSlots === points.length ? '' : points.length;
  const placement = `${spread} ${slots.length} ${slots[0]}`;
  return { ...drawPoints(points, xOf, scale, placement, previous), axisTimeLabels };
}

/** Builds one model after the other and keeps of the last one what stands as it was. */
export function minuteModeller() {
  let model: MinuteChartModel | undefined;
  return (input: MinuteInput): MinuteChartModel => {
    const next = buildMinuteModel(input, model);
    // Texts that say the same aren't drawn anew.
    next.ticks = keepEqual(model?.ticks, next.ticks);
    next.volumeTicks = keepEqual(model?.volumeTicks, next.volumeTicks);
    next.axisTimeLabels = keepEqual(model?.axisTimeLabels, next.axisTimeLabels);
    model = next;
    return next;
  };
}

/** Eight digits as month and day. */
const monthAndDay = (day: string): string => day.replace(/^\d{4}(\d\d)(\d\d)$/, '$1/$2');

/** Several days side by side, measured against the start of the first one. */
export function buildMultiDayMinuteModel(input: MinuteInput): MinuteChartModel {
  const { slots } = profileOf(input);
  const byDay = new Map<string, MinutePoint[]>();
  for (const point of input.points) {
    if (!point.day || !Number.isFinite(point.price)) continue;
    const minutes = byDay.get(point.day);
    if (minutes) minutes.push(point);
    else byDay.set(point.day, [point]);
  }
  const days = Array.from(byDay.keys());
  const points = Array.from(byDay.values()).flat();
  if (points.length === 0) return emptyModel(input.preClose, []);
  const dayWidth = WIDTH / days.length;
  const places = Array.from(byDay.values()).flatMap((minutes, dayIndex) =>
    minutes.map(({ time }, index) => {
      const slot = slotIndexIn(time, slots);
      const byOrder = minutes.length > 1 ? index / (minutes.length - 1) : 0.5;
      return (dayIndex + (slot >= 0 ? slot / (slots.length - 1) : byOrder)) * dayWidth;
    }),
  );
  const scale = scaleOf(points, points[0].price, dayWidth / slots.length);
  const label = (day: string, x: number, anchor: ChartLabel['anchor']) => ({
    text: monthAndDay(day),
    x,
    anchor,
  });
  return {
    ...drawPoints(points, (_point, index) => places[index], scale, 'days', undefined),
    axisTimeLabels: [
      label(days[0], 0, 'start'),
      label(days[Math.floor(days.length / 2)], WIDTH / 2, 'middle'),
      label(days[days.length - 1], WIDTH, 'end'),
    ],
  };
}

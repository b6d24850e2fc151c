import { type AxisScale, niceAxisScale } from './axisScale';

/** One period: a bar, which may be a stack, and a point of the line. */
export interface BarLineGroup<Tooltip = unknown> {
  /** From the bottom to the top. */
  segments?: readonly number[];
  total: number;
  /** Not finite where the line has a gap. */
  line: number;
  /** Not reported yet. */
  forecast?: boolean;
  /** Below the bar; no two are the same. */
  label: string;
  tooltip?: Tooltip;
}

const TICKS = 5;
/** In per cent of the plot: values lie between these heights. */
const TOP = 4;
const BOTTOM = 96;
const BAND = BOTTOM - TOP;

interface Scale extends AxisScale {
  range: number;
}

function normalizeAxisScale(scale: Partial<AxisScale>, defaultTickCount = TICKS): Scale {
  const tickCount = Math.max(2, scale.tickCount ?? defaultTickCount);
  const min = scale.min ?? 0;
  const top = scale.max ?? 1;
  const max = top === min ? min + 1 : top;
  const interval = scale.interval ?? (max - min) / (tickCount - 1);
  return { min, max, tickCount, interval, range: max - min };
}

const clampedHeight = (y: number) => Math.min(BOTTOM, Math.max(TOP, y));

const ticksOf = ({ max, interval, tickCount }: Scale) =>
  Array.from({ length: tickCount }, (_, index) => ({
    // Binary fractions would make "-0" of the zero line.
    value: Number((max - interval * index).toFixed(6)) + 0,
    y: TOP + (index / Math.max(tickCount - 1, 1)) * BAND,
  }));

/** The number steps aside from the point of the line. */
function placeOfTotal(total: number, barY: number, lineY: number | null): number {
  if (total < 0) {
    const place = Math.min(88, barY + 2);
    return lineY !== null && lineY >= place - 4 && lineY <= place + 10 ? Math.min(88, lineY + 10) : place;
  }
  const place = Math.max(barY, 5);
  return lineY !== null && lineY >= place - 8 && lineY <= place + 4 ? Math.max(5, lineY - 4) : place;
}

interface Label {
  x: number;
  y: number;
  text: string;
}

/** Of a number over a bar, in per cent of the narrowest plot. */
const LETTER = 2.6;
const LINE = 7.5;

/** Long numbers over neighbouring bars would run into each other: one of them moves away from its bar by a line. */
export function spreadTotals(
  groups: readonly { group: BarLineGroup; x: number; totalY: number | null }[],
  format: (total: number) => string,
): (Label | null)[] {
  const placed: Label[] = [];
  const isNear = (one: Label, other: Label) =>
    Math.abs(one.x - other.x) < ((one.text.length + other.text.length) / 2) * LETTER &&
    Math.abs(one.y - other.y) < LINE;
  return groups.map(({ group: { total }, x, totalY }) => {
    if (totalY === null) return null;
    const label = { x, y: totalY, text: format(total) };
    for (const other of placed) if (isNear(label, other)) label.y = other.y + (total < 0 ? LINE : -LINE);
    placed.push(label);
    return label;
  });
}

interface Options {
  includeZero: boolean;
  barBaseline: 'zero' | 'axis-min';
}

/** Where everything of the chart lies, in per cent of its plot. */
export function buildBarLineModel<Group extends BarLineGroup>(
  groups: readonly Group[],
  { includeZero, barBaseline }: Options,
) {
  const zero = includeZero ? [0] : [];
  const amounts = groups.flatMap(({ total, segments = [] }) => [total, ...segments]);
  const bars = normalizeAxisScale(niceAxisScale([...amounts, ...zero], TICKS));
  const ratios = groups.map(({ line }) => line);
  const lines = normalizeAxisScale(niceAxisScale([...ratios, ...zero], bars.tickCount, true), bars.tickCount);

  const barY = (value: number) => BOTTOM - ((value - bars.min) / bars.range) * BAND;
  const lineY = (value: number) => TOP + ((lines.max - value) / lines.range) * BAND;
  const xOf = (index: number) => (groups.length < 2 ? 50 : 10 + (index / (groups.length - 1)) * 80);

  const stackOf = ({ segments = [], total }: BarLineGroup) => {
    if (barBaseline === 'axis-min') {
      const [y, end] = [clampedHeight(barY(total)), clampedHeight(barY(bars.min))];
      return end > y ? [{ y, height: end - y }] : [];
    }
    let sum = 0;
    return segments.map((segment) => {
      const ends = [sum, sum + segment].map((value) => clampedHeight(barY(value)));
      sum += segment;
      return { y: Math.min(...ends), height: Math.max(0.4, Math.abs(ends[0] - ends[1])) };
    });
  };

  const shown = groups.map((group, index) => {
    const point = Number.isFinite(group.line) ? lineY(group.line) : null;
    const { total } = group;
    return {
      group,
      x: xOf(index),
      stack: stackOf(group),
      point,
      totalY: Number.isFinite(total) ? placeOfTotal(total, barY(total), point) : null,
    };
  });
  // A period without a value ends a piece of the line.
  const pieces = shown.reduce<{ x: number; y: number }[][]>((all, { x, point }) => {
    if (point === null) return [...all, []];
    const last = all[all.length - 1] ?? [];
    return [...all.slice(0, -1), [...last, { x, y: point }]];
  }, []);
  return {
    shown,
    pieces: pieces.filter(({ length }) => length > 1),
    barTicks: ticksOf(bars),
    lineTicks: ticksOf(lines),
  };
}

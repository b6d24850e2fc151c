import { type ChartOption, partOf } from '~/ui/charts/ChartOption';
import { CATEGORY_AXIS_STYLE } from './chartStyle';

/** In pixels, on a phone: the room between the value axes, and a character of a name; Chinese ones take two. */
const PLOT_WIDTH = 210;
const CHARACTER_WIDTH = 6.5;
const GAP = 8;
const LINE_HEIGHT = 14;
/** Below the axis, for one line of names and the legend. */
const USUAL_ROOM = 64;
/** What slanted names leave below them, and how long they may be: with a legend and without. */
const SLANTED = { room: 48, longest: 91 };
const SLANTED_ALONE = { room: 24, longest: 118 };

const { axisLabel } = CATEGORY_AXIS_STYLE;

const widthOf = (text: string) => text.replace(/[\u2e80-\uffef]/g, 'xx').length * CHARACTER_WIDTH;

/** How many lines a name takes when it breaks between words, and anywhere in Chinese; Infinity when a word is too long. */
function linesOf(name: string, width: number): number {
  let lines = 1;
  let used = 0;
  for (const piece of name.match(/[\u2e80-\uffef]|[^\s\u2e80-\uffef]+\s?/g) ?? []) {
    if (widthOf(piece.trim()) > width) return Infinity;
    if (used + widthOf(piece.trim()) > width) {
      lines += 1;
      used = 0;
    }
    used += widthOf(piece);
  }
  return lines;
}

function namesOn(axes: unknown): string[] {
  const { data } = partOf(Array.isArray(axes) ? axes[0] : axes);
  return Array.isArray(data) ? data.map((name) => String(partOf(name).value ?? name)) : [];
}

/** How the names under bars stand, side by side in one line or two, else slanted; and the room that they take. */
export function barNames(axes: unknown, legend: unknown): { axisLabel: ChartOption; bottom: number } {
  const names = namesOn(axes);
  const width = PLOT_WIDTH / names.length - GAP;
  const lines = Math.max(1, ...names.map((name) => linesOf(name, width)));
  if (lines === 1) return { axisLabel, bottom: USUAL_ROOM };
  if (lines === 2) {
    const broken = { interval: 0, width, overflow: 'break', lineHeight: LINE_HEIGHT };
    return { axisLabel: { ...axisLabel, ...broken }, bottom: USUAL_ROOM + LINE_HEIGHT };
  }
  const { data, show } = partOf(legend);
  const hasLegend = show !== false && !(Array.isArray(data) && data.length === 0);
  const { room, longest } = hasLegend ? SLANTED : SLANTED_ALONE;
  const height = Math.min(longest, Math.max(...names.map(widthOf))) * Math.SQRT1_2;
  return {
    axisLabel: { ...axisLabel, rotate: 45, width: longest, margin: GAP },
    bottom: room + Math.round(height),
  };
}

import { toSafeHttpUrl } from '~/app/base/links/newsLink';

/** An option object of the chart library, as agents write it, or a part of one. */
export type ChartOption = Record<string, unknown>;

export const partOf = (value: unknown) => Object(value) as ChartOption;

/** What charts here are made of. Others of the library's members bring buttons, pictures or further options. */
const MEMBERS = new Set(
  (
    'title tooltip legend grid xAxis yAxis radar series dataset axisPointer visualMap color backgroundColor textStyle ' +
    'useUTC'
  ).split(' '),
);

/** Links, and the names of the windows that they open in. */
const LINKS = [
  ['link', 'target'],
  ['sublink', 'subtarget'],
];

/** As plain text: an HTML tooltip would take the agent's words for markup. */
const plainTooltip = (tooltip: unknown): ChartOption => ({ ...partOf(tooltip), renderMode: 'richText' });

/** Titles, data and much else can carry links and tooltips of their own. */
function safeValue(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(safeValue);
  if (typeof value !== 'object' || !value) return value;
  const safe = Object.fromEntries(Object.entries(value).map(([name, member]) => [name, safeValue(member)]));
  if (typeof safe.tooltip === 'object') safe.tooltip = plainTooltip(safe.tooltip);
  for (const [link, target] of LINKS) {
    if (!(link in safe)) continue;
    if (!toSafeHttpUrl(safe[link])) delete safe[link];
    // Left to itself the library opens a window of its own, and the application stays in place.
    delete safe[target];
  }
  return safe;
}

/** Takes out of an agent's option what could do more than draw. */
export function safeChartOption(source: ChartOption): ChartOption {
  const { baseOption } = source;
  const option = baseOption && typeof baseOption === 'object' ? baseOption : source;
  const members = Object.entries(option).filter(([name]) => MEMBERS.has(name));
  const { tooltip, ...safe } = partOf(safeValue(Object.fromEntries(members)));
  return { ...safe, tooltip: plainTooltip(tooltip) };
}

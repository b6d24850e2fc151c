import { toSafeHttpUrl } from '~/app/base/links/newsLink';

/** An option object of the chart library, as agents write it, or a part of one. */
export type ChartOption = Record<string, unknown>;

export const partOf = (value: unknown) => Object(value) as ChartOption;

/** Links in a chart's title open at a tap. */
function safeTitle(title: unknown): ChartOption {
  const { link, sublink, ...rest } = partOf(title);
  return {
    ...rest,
    ...(toSafeHttpUrl(link) && { link }),
    ...(toSafeHttpUrl(sublink) && { sublink }),
  };
}

/** Takes out of an agent's option what could do more than draw. */
export function safeChartOption({ graphic: _graphic, ...option }: ChartOption): ChartOption {
  return {
    ...option,
    title: safeTitle(option.title),
    // As plain text: an HTML tooltip would take the agent's words for markup.
    tooltip: { ...partOf(option.tooltip), renderMode: 'richText' },
  };
}

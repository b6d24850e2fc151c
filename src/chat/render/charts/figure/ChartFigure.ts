export interface Trace {
  /** "scatter" when absent. */
  type?: string;
  [name: string]: unknown;
}

export type LayoutPart = Record<string, unknown>;

/** A figure as chart tools write it. */
export interface ChartFigure {
  data: Trace[];
  layout: LayoutPart;
}

/** An untouched copy: the library writes into what it draws, such as what readers zoom and hide. */
export const copyFigure = (figure: ChartFigure): ChartFigure =>
  JSON.parse(JSON.stringify(figure)) as ChartFigure;

import type { LayoutPart, Trace } from './ChartFigure';

export interface FigureConfig {
  displayModeBar: boolean;
  displaylogo: boolean;
  responsive: boolean;
  topojsonURL: string;
  modeBarButtons?: string[][];
  modeBarButtonsToRemove?: string[];
  doubleClick?: string;
}

/** What is used of the library. It draws into an element, also over what stands there, and frees the element again. */
export interface FigureLibrary {
  react: (element: HTMLElement, data: Trace[], layout: LayoutPart, config: FigureConfig) => Promise<unknown>;
  purge: (element: HTMLElement) => void;
}

interface Edition {
  /** Kinds of traces that it draws; all of them where none are named. */
  kinds?: string[];
  load: () => Promise<{ default: FigureLibrary }>;
}

/** The first two weigh some 400 kB each, the last three times as much: a figure pays for what it needs. */
const EDITIONS: Edition[] = [
  {
    kinds: 'scatter bar histogram pie funnel funnelarea waterfall indicator ohlc candlestick'.split(' '),
    load: () => import('plotly.js-finance-dist-min'),
  },
  {
    kinds:
      'scatter bar histogram pie box violin heatmap contour histogram2d histogram2dcontour scatterternary image'.split(
        ' ',
      ),
    load: () => import('plotly.js-cartesian-dist-min'),
  },
  { load: () => import('plotly.js-dist-min') },
];

/** Starts on the edition that nearly every figure is drawn with; if that fails, drawing tries again. */
export const preloadFigureLibrary = (): void => void EDITIONS[0].load().catch(() => undefined);

export async function loadFigureLibrary(data: Trace[]): Promise<FigureLibrary> {
  const draws = ({ kinds }: Edition) => !kinds || data.every(({ type = 'scatter' }) => kinds.includes(type));
  return (await EDITIONS.find(draws)!.load()).default;
}

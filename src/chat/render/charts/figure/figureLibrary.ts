import type { LayoutPart, Trace } from './ChartFigure';

export interface FigureConfig {
  displayModeBar: boolean;
  displaylogo: boolean;
  responsive: boolean;
  modeBarButtons?: string[][];
  modeBarButtonsToRemove?: string[];
  doubleClick?: string;
}

/** What is used of the library. It draws into an element, also over what stands there, and frees the element again. */
export interface FigureLibrary {
  react: (element: HTMLElement, data: Trace[], layout: LayoutPart, config: FigureConfig) => Promise<unknown>;
  purge: (element: HTMLElement) => void;
}

/** Each edition weighs some 400 kB; only a figure that needs the second one pays for it. */
const EDITIONS = [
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
];

/** Starts on the edition that nearly every figure is drawn with; if that fails, drawing tries again. */
export const preloadFigureLibrary = (): void => void EDITIONS[0].load().catch(() => undefined);

/** Nothing for a figure that no edition draws: it would come out as lines. */
export async function loadFigureLibrary(data: Trace[]): Promise<FigureLibrary | undefined> {
  const edition = EDITIONS.find(({ kinds }) => data.every(({ type = 'scatter' }) => kinds.includes(type)));
  return (await edition?.load())?.default;
}

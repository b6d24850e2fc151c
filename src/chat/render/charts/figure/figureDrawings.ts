import { safeOpen } from '~/app/host/navigation/safeOpen';
import { type ChartFigure, copyFigure, type LayoutPart, type Trace } from './ChartFigure';
import type { FigureConfig, FigureLibrary } from './figureLibrary';

/** How a figure is drawn in one place. */
export interface FigureDrawing extends ChartFigure {
  config: FigureConfig;
  /** The toolbar looks like the rest of the page. */
  hasOwnToolbar?: boolean;
}

const isOnMap = ({ type = '' }: Trace) => /^(?:choropleth|scattergeo)$/.test(type);

const partOf = (value: unknown) => Object(value) as LayoutPart;

/** By itself the toolbar is as pale as if it were switched off. */
const toolbar = { bgcolor: 'rgba(255,255,255,0.5)', color: '#000', activecolor: '#1f77b4' };

/** Titles stand on one line: in their usual size a phone cuts off both ends. */
function smallTitle(title: unknown): LayoutPart {
  const { font, ...rest } = typeof title === 'string' ? { text: title } : partOf(title);
  return { ...rest, font: { ...partOf(font), size: 14 } };
}

function compactLayout(layout: LayoutPart, isArtifact: boolean): LayoutPart {
  const small = isArtifact ? 10 : 9;
  const axis = (value: unknown) => {
    const { tickfont, titlefont, ...rest } = partOf(value);
    return {
      ...rest,
      tickfont: { ...partOf(tickfont), size: small },
      titlefont: { ...partOf(titlefont), size: small + 2 },
    };
  };
  const legend = partOf(layout.legend);
  return {
    ...layout,
    title: smallTitle(layout.title),
    margin: { l: 40, r: 20, t: layout.title ? 40 : 20, b: 40, pad: 5, autoexpand: true },
    legend: {
      ...legend,
      orientation: 'h',
      yanchor: 'bottom',
      y: -0.2,
      xanchor: 'center',
      x: 0.5,
      font: { ...partOf(legend.font), size: small },
    },
    xaxis: axis(layout.xaxis),
    yaxis: axis(layout.yaxis),
    modebar: { ...toolbar, orientation: 'v' },
    // A finger that passes over the chart scrolls the page.
    dragmode: false,
  };
}

/** The size comes from the element. */
const fitted = { autosize: true, width: undefined, height: undefined };
/** By itself the library would fetch the outlines of countries from a public host. */
const common = () => ({
  displaylogo: false,
  responsive: true,
  topojsonURL: new URL('assets/maps/', document.baseURI).href,
});

/** Within an answer, or by itself in a step's panel. */
export function panelDrawing(source: ChartFigure, isMobile: boolean, isArtifact: boolean): FigureDrawing {
  const { data, layout } = copyFigure(source);
  if (isMobile) {
    return {
      data,
      layout: { ...compactLayout(layout, isArtifact), ...fitted },
      config: { ...common(), displayModeBar: isArtifact, ...(isArtifact && { modeBarButtons: [[]] }) },
      hasOwnToolbar: isArtifact,
    };
  }
  return {
    data,
    layout: { ...layout, ...fitted, ...(isArtifact && { dragmode: 'zoom' }) },
    config: {
      ...common(),
      displayModeBar: true,
      modeBarButtonsToRemove: ['select2d', 'lasso2d'],
      ...(isArtifact && { doubleClick: 'reset' }),
    },
  };
}

/** On a whole phone screen, where a finger moves the chart. */
export function fullscreenDrawing(source: ChartFigure): FigureDrawing {
  const { data, layout } = copyFigure(source);
  return {
    data,
    layout: {
      ...layout,
      ...fitted,
      dragmode: 'pan',
      margin: { l: 48, r: 16, t: 40, b: 48 },
      modebar: toolbar,
    },
    config: {
      ...common(),
      displayModeBar: true,
      modeBarButtons: [
        data.some(isOnMap)
          ? ['zoomInGeo', 'zoomOutGeo', 'resetGeo']
          : ['pan2d', 'zoomIn2d', 'zoomOut2d', 'autoScale2d'],
      ],
    },
    hasOwnToolbar: true,
  };
}

/** Texts of a figure may hold links, which by themselves could replace the application. */
function openLink(event: Event): void {
  const link = event.target instanceof Element && event.target.closest('a');
  if (!link) return;
  event.preventDefault();
  event.stopPropagation();
  safeOpen(link.getAttribute('href') ?? link.getAttribute('xlink:href'));
}

/** Returns its undo, after which failures no longer matter. */
export function drawFigure(
  element: HTMLElement,
  library: FigureLibrary,
  { data, layout, config, hasOwnToolbar }: FigureDrawing,
  onFailure: (error: unknown) => void,
): () => void {
  let isOver = false;
  element.addEventListener('click', openLink, true);
  const draw = async () => {
    await library.react(element, data, layout, config);
    if (hasOwnToolbar) element.querySelector('.modebar')?.classList.add('modebar--custom');
  };
  draw().catch((error: unknown) => {
    console.error('Figure not drawn:', error);
    if (!isOver) onFailure(error);
  });
  return () => {
    isOver = true;
    element.removeEventListener('click', openLink, true);
    try {
      library.purge(element);
    } catch {
      // Nothing was drawn.
    }
  };
}

/*
 * Draws a figure into an element of the given size and, on a phone, offers a button that opens it
 * over the whole page. The drawing happens in an effect, whose undo frees the element before the
 * next drawing and on leaving. The fullscreen view gets the same figure and library, and draws for
 * itself.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import type { ChartFigure } from './ChartFigure';
import { failureText } from './failureText';
import { drawFigure, panelDrawing } from './figureDrawings';
import { FigureFullscreen } from './FigureFullscreen';
import type { FigureLibrary } from './figureLibrary';
import type { PlotSize } from './plotSize';
import '../ChartFigureBlock.css';

interface FigurePlotProps {
  figure: ChartFigure;
  library: FigureLibrary;
  /**
   * Compared by identity: a new object with the same numbers draws the chart again.
   */
  size: PlotSize;
  isArtifact: boolean;
  onFailure: (text: string) => void;
}

export function FigurePlot({ figure, library, size, isArtifact, onFailure }: FigurePlotProps) {
  const { t } = useTranslation();
  const element = useRef<HTMLDivElement>(null);
  const [isFullscreen, setFullscreen] = useState(false);
  // Holds the newest callback, so that a parent passing a new function on each render doesn't
  // cause a new drawing.
  const report = useRef(onFailure);
  useEffect(() => {
    report.current = onFailure;
  });

  useEffect(() => {
    if (!element.current) return undefined;
    const drawing = panelDrawing(figure, size.isMobile, isArtifact);
    return drawFigure(element.current, library, drawing, (error) => report.current(failureText(error)));
  }, [figure, library, size, isArtifact]);

  // What is left without isMobile goes to the element as its style.
  const { isMobile, ...style } = size;
  return (
    <div className="orvex-plot-wrapper">
      <div ref={element} style={style} />
      {isMobile && (
        <button
          type="button"
          className="orvex-plot-fullscreen-btn"
          aria-label={t('figure.fullscreen')}
          onClick={() => setFullscreen(true)}
        >
          <Icon name="expand" size={18} />
        </button>
      )}
      {isMobile && isFullscreen && (
        <FigureFullscreen figure={figure} library={library} onClose={() => setFullscreen(false)} />
      )}
    </div>
  );
}

import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useTouchMoveLock } from '~/ui/touch/useTouchMoveLock';
import type { ChartFigure } from './ChartFigure';
import { drawFigure, fullscreenDrawing } from './figureDrawings';
import type { FigureLibrary } from './figureLibrary';

interface FigureFullscreenProps {
  figure: ChartFigure;
  library: FigureLibrary;
  onClose: () => void;
}

/** The chart over the whole page, to be moved and enlarged. */
export function FigureFullscreen({ figure, library, onClose }: FigureFullscreenProps) {
  const modal = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLDivElement>(null);
  useTouchMoveLock(true, modal);
  useEffect(
    () => canvas.current! && drawFigure(canvas.current, library, fullscreenDrawing(figure), () => undefined),
    [figure, library],
  );
  return createPortal(
    <div className="orvex-plot-modal-mask" role="presentation" onClick={onClose}>
      <div ref={modal} className="orvex-plot-modal" onClick={(event) => event.stopPropagation()}>
        <div ref={canvas} className="orvex-plot-modal-canvas" />
      </div>
    </div>,
    document.body,
  );
}

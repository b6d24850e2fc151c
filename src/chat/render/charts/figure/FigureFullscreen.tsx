/*
 * Draws a figure a second time, in a dialog placed in the document's body rather than inside the
 * answer. The effect draws when the canvas is there, and again for another figure or library; its
 * undo frees the canvas. A failure here is only logged, by drawFigure.
 */
import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { translate } from '~/i18n/translate';
import { useModal } from '~/ui/layer/useModal';
import { useTouchMoveLock } from '~/ui/touch/useTouchMoveLock';
import type { ChartFigure } from './ChartFigure';
import { drawFigure, fullscreenDrawing } from './figureDrawings';
import type { FigureLibrary } from './figureLibrary';
import '../ChartFigureBlock.css';

interface FigureFullscreenProps {
  figure: ChartFigure;
  library: FigureLibrary;
  onClose: () => void;
}

/** The chart over the whole page, to be moved and enlarged. */
export function FigureFullscreen({ figure, library, onClose }: FigureFullscreenProps) {
  const canvas = useRef<HTMLDivElement>(null);
  const modal = useModal({ label: translate('figure.fullscreen'), onClose });
  useTouchMoveLock(true, modal.ref);
  useEffect(
    () => canvas.current! && drawFigure(canvas.current, library, fullscreenDrawing(figure), () => undefined),
    [figure, library],
  );
  // A click on the mask closes; one in the panel is stopped, or it would bubble to the mask and
  // close too.
  return createPortal(
    <div className="orvex-plot-modal-mask" role="presentation" onClick={onClose}>
      <div {...modal} className="orvex-plot-modal" onClick={(event) => event.stopPropagation()}>
        <div ref={canvas} className="orvex-plot-modal-canvas" />
      </div>
    </div>,
    document.body,
  );
}

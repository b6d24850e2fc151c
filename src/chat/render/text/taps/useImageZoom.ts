import { useEffect, useRef, useState, type PointerEvent, type SyntheticEvent } from 'react';

const MIN_ZOOM = 0.25;
const MAX_ZOOM = 5;
const STEP = 0.25;

interface View {
  zoom: number;
  /** The zoom at which the whole picture is seen. */
  fitScale: number;
  offset: { x: number; y: number };
}

const actualSize: View = { zoom: 1, fitScale: 1, offset: { x: 0, y: 0 } };

const rounded = (zoom: number) => Math.round(zoom * 100) / 100;

/** Zooms a picture and, while it is larger than its stage, lets it be dragged. */
export function useImageZoom() {
  const [view, setView] = useState(actualSize);
  const [isDragging, setIsDragging] = useState(false);
  /** From the pointer to the picture's offset, fixed when the drag begins. */
  const grip = useRef({ x: 0, y: 0 });
  const frame = useRef(0);
  useEffect(() => () => cancelAnimationFrame(frame.current), []);

  const canDrag = view.zoom > view.fitScale + 0.001;
  const zoomTo = (zoom: (present: number) => number) =>
    setView((present) => ({ ...present, zoom: rounded(zoom(present.zoom)) }));
  const drop = () => setIsDragging(false);

  return {
    ...view,
    canDrag,
    isDragging,
    zoomOut: () => zoomTo((zoom) => Math.max(MIN_ZOOM, zoom - STEP)),
    zoomIn: () => zoomTo((zoom) => Math.min(MAX_ZOOM, zoom + STEP)),
    showActualSize: () => setView(({ fitScale }) => ({ ...actualSize, fitScale })),
    fit: ({ currentTarget: image }: SyntheticEvent<HTMLImageElement>) => {
      const stage = image.parentElement!;
      const scale = Math.min(
        stage.clientWidth / image.naturalWidth,
        stage.clientHeight / image.naturalHeight,
        1,
      );
      const fitScale = scale > 0 && Number.isFinite(scale) ? scale : 1;
      setView({ zoom: fitScale, fitScale, offset: actualSize.offset });
    },
    drag: {
      onPointerDown: (event: PointerEvent<HTMLElement>) => {
        if (!canDrag) return;
        event.preventDefault();
        event.currentTarget.setPointerCapture(event.pointerId);
        grip.current = { x: view.offset.x - event.clientX, y: view.offset.y - event.clientY };
        setIsDragging(true);
      },
      onPointerMove: ({ clientX, clientY }: PointerEvent<HTMLElement>) => {
        if (!isDragging) return;
        const offset = { x: grip.current.x + clientX, y: grip.current.y + clientY };
        cancelAnimationFrame(frame.current);
        frame.current = requestAnimationFrame(() => setView((present) => ({ ...present, offset })));
      },
      onPointerUp: drop,
      onPointerCancel: drop,
      onPointerLeave: drop,
    },
  };
}

import { useEffect, useRef, useState } from 'react';
import { Document, Page } from 'react-pdf';
import { Button } from '~/ui/controls/Button';
import type { PageSize } from '../documents/pageLayout';
import { PDF_OPTIONS, pixelRatioFor } from '../documents/pdfEngine';
import './LocalPdfReader.css';

const MARGIN = 12;
const ZOOM_STEP = 0.25;
const MAX_ZOOM = 3;

/** The scale at which the whole page is in view; 0 while that isn't known. */
export function fitScale(view: PageSize, page: PageSize | undefined): number {
  const room = { width: view.width - 2 * MARGIN, height: view.height - 2 * MARGIN };
  if (!page || room.width <= 0 || room.height <= 0) return 0;
  return Math.min(room.width / page.width, room.height / page.height);
}

function useSize() {
  const box = useRef<HTMLDivElement>(null);
  const [size, setSize] = useState<PageSize>({ width: 0, height: 0 });
  useEffect(() => {
    const measure = () => {
      const { clientWidth: width = 0, clientHeight: height = 0 } = box.current ?? {};
      setSize((before) => (before.width === width && before.height === height ? before : { width, height }));
    };
    measure();
    const observer = new ResizeObserver(measure);
    if (box.current) observer.observe(box.current);
    return () => observer.disconnect();
  }, []);
  return { box, size };
}

interface LocalPdfReaderProps {
  blob: Blob;
  onError: (error: Error) => void;
}

/** A PDF file, page by page. */
export function LocalPdfReader({ blob, onError }: LocalPdfReaderProps) {
  const { box, size } = useSize();
  const [count, setCount] = useState(0);
  const [{ page, zoom, paper }, setView] = useState<{ page: number; zoom: number; paper?: PageSize }>({
    page: 1,
    zoom: 1,
  });
  const fit = fitScale(size, paper);
  const scale = fit * zoom;

  const turnTo = (next: number) => {
    setView({ page: next, zoom: 1 });
    box.current?.scrollTo(0, 0);
  };
  const zoomTo = (next: number) => setView({ page, paper, zoom: Math.min(MAX_ZOOM, Math.max(1, next)) });

  return (
    <div className="local-pdf">
      <div ref={box} className="local-pdf__view">
        <Document
          file={blob}
          options={PDF_OPTIONS}
          loading={<p role="status">正在读取 PDF…</p>}
          error={null}
          onPassword={() => onError(new Error('PDF is encrypted'))}
          onSourceError={onError}
          onLoadError={onError}
          onLoadSuccess={({ numPages }) => setCount(numPages)}
        >
          <Page
            pageNumber={page}
            // Unseen until its size tells how large it may be.
            scale={scale || 1}
            renderMode={scale ? 'canvas' : 'none'}
            devicePixelRatio={paper && scale ? pixelRatioFor(paper.width * scale, paper.height * scale) : 1}
            renderTextLayer={false}
            renderAnnotationLayer={false}
            loading={<p role="status">正在加载页面…</p>}
            error={null}
            onLoadError={onError}
            onRenderError={onError}
            onLoadSuccess={({ originalWidth: width, originalHeight: height }) =>
              setView((before) => (before.paper ? before : { ...before, paper: { width, height } }))
            }
          />
        </Document>
      </div>
      <div className="local-pdf__bar" role="toolbar" aria-label="PDF 阅读控制">
        <Button isSmall disabled={page <= 1} onClick={() => turnTo(page - 1)}>
          上一页
        </Button>
        <span className="local-pdf__page" aria-live="polite">
          {page} / {count || '—'}
        </span>
        <Button isSmall disabled={page >= count} onClick={() => turnTo(page + 1)}>
          下一页
        </Button>
        <Button
          isSmall
          aria-label="缩小 PDF"
          disabled={!fit || zoom <= 1}
          onClick={() => zoomTo(zoom - ZOOM_STEP)}
        >
          −
        </Button>
        <Button isSmall disabled={!fit} onClick={() => zoomTo(1)}>
          整页
        </Button>
        <Button
          isSmall
          aria-label="放大 PDF"
          disabled={!fit || zoom >= MAX_ZOOM}
          onClick={() => zoomTo(zoom + ZOOM_STEP)}
        >
          ＋
        </Button>
      </div>
    </div>
  );
}

import { type MouseEvent, useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Document } from 'react-pdf';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { heightOf, PAGE_GAP, pageAt, type PageSize, pageTops, type Place, placeAt } from './pageLayout';
import { PDF_OPTIONS } from './pdfEngine';
import { PdfPage } from './PdfPage';
import './PdfPages.css';

/** For documents whose first page can't be read. */
const A4: PageSize = { width: 595, height: 842 };

interface PdfPagesProps {
  file: Blob;
  /** Undefined until the pages told how wide they are. */
  scale: number | undefined;
  /** The document can be read; its first page fills the width at this scale. */
  onReady: (fittingScale: number) => void;
  onError: (error: Error) => void;
}

/** Which pages are painted: those in view, and those within half a screen of it. */
function nearPages(tops: readonly number[], { scrollTop, clientHeight }: HTMLElement): [number, number] {
  return [pageAt(tops, scrollTop - clientHeight / 2), pageAt(tops, scrollTop + clientHeight * 1.5)];
}

/** A document as one long scroll. Each page has its room from the start; only those near the view are painted. */
export function PdfPages({ file, scale = 0, onReady, onError }: PdfPagesProps) {
  const box = useRef<HTMLDivElement>(null);
  const [sizes, setSizes] = useState<readonly PageSize[]>([]);
  const [near, setNear] = useState<readonly [number, number]>([0, 0]);
  const tops = useMemo(() => pageTops(sizes, scale), [sizes, scale]);
  /** What stands in the middle of the view stays there when pages change their size. */
  const middle = useRef<{ place: Place; tops: readonly number[] }>(undefined);

  const lookAround = useCallback(() => {
    const view = box.current;
    if (!view || !scale || tops.length < 2) return;
    middle.current = { place: placeAt(tops, view.scrollTop + view.clientHeight / 2), tops };
    const [first, last] = nearPages(tops, view);
    setNear((before) => (before[0] === first && before[1] === last ? before : [first, last]));
  }, [tops, scale]);

  useLayoutEffect(() => {
    const view = box.current;
    const known = middle.current;
    if (view && known && known.tops !== tops && tops.length === known.tops.length) {
      const moved = heightOf(tops, known.place) - heightOf(known.tops, known.place);
      // At the very top a larger page grows downwards.
      if (view.scrollTop > 0) view.scrollTop += moved;
    }
    lookAround();
  }, [tops, lookAround]);

  const onSize = useCallback((number: number, size: PageSize) => {
    setSizes((before) => {
      const { width, height } = before[number - 1] ?? size;
      if (width === size.width && height === size.height) return before;
      return before.map((old, index) => (index === number - 1 ? size : old));
    });
  }, []);

  const showPage = (index: number) => {
    if (box.current) box.current.scrollTop = tops[index] - PAGE_GAP;
  };

  /** Links that leave the document must not take the application along. */
  const openLink = (event: MouseEvent) => {
    const link = event.target instanceof Element && event.target.closest('a');
    if (!link || !link.getAttribute('href') || link.getAttribute('href')!.startsWith('#')) return;
    event.preventDefault();
    safeOpen(link.href);
  };

  return (
    <div ref={box} className="RemotePdf-viewerWrap" onScroll={lookAround} onClickCapture={openLink}>
      <Document
        className="RemotePdf-doc"
        file={file}
        options={PDF_OPTIONS}
        loading={null}
        error={null}
        noData={null}
        onItemClick={({ pageIndex }) => showPage(pageIndex)}
        onPassword={() => onError(new Error())}
        onSourceError={onError}
        onLoadError={onError}
        onLoadSuccess={async (pdf) => {
          const first = await pdf.getPage(1).catch(() => undefined);
          if (!first && pdf.numPages === 1) {
            onError(new Error());
            return;
          }
          const { width, height } = first?.getViewport({ scale: 1 }) ?? A4;
          // Most documents have pages of one size; the others correct it when they are read.
          setSizes(Array.from({ length: pdf.numPages }, () => ({ width, height })));
          onReady(((box.current?.clientWidth ?? 0) - 2 * PAGE_GAP) / width);
        }}
      >
        {scale > 0 &&
          sizes.map((size, index) => (
            <PdfPage
              key={index}
              number={index + 1}
              size={size}
              scale={scale}
              isPainted={index >= near[0] && index <= near[1]}
              onSize={onSize}
            />
          ))}
      </Document>
    </div>
  );
}

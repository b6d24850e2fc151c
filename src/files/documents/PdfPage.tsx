import { memo, useState } from 'react';
import { Page } from 'react-pdf';
import type { PageSize } from './pageLayout';
import { pixelRatioFor } from './pdfEngine';
import './PdfPages.css';

interface PdfPageProps {
  /** Counted from 1. */
  number: number;
  size: PageSize;
  scale: number;
  /** Pages far from the view hold their room only. */
  isPainted: boolean;
  onSize: (number: number, size: PageSize) => void;
}

/** One page in a long document. While another size of it is painted, the old picture stands in, stretched. */
export const PdfPage = memo(function PdfPage({ number, size, scale, isPainted, onSize }: PdfPageProps) {
  const [ready, setReady] = useState<number>();
  const [width, height] = [size.width * scale, size.height * scale];
  const scales = ready && ready !== scale ? [ready, scale] : [scale];
  return (
    <div className="RemotePdf-pageWrap" data-page={number} style={{ width, height }}>
      {isPainted &&
        scales.map((layer) => (
          <div
            key={layer}
            className="RemotePdf-pageLayer"
            style={layer === scale ? undefined : { transform: `scale(${scale / layer})` }}
          >
            <Page
              className="RemotePdf-page"
              pageNumber={number}
              scale={layer}
              devicePixelRatio={pixelRatioFor(width, height)}
              loading={null}
              error={null}
              noData={null}
              onLoadSuccess={({ originalWidth, originalHeight }) =>
                onSize(number, { width: originalWidth, height: originalHeight })
              }
              onRenderSuccess={() => setReady(layer)}
            />
          </div>
        ))}
    </div>
  );
});

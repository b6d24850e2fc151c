import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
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
  const { t } = useTranslation();
  const [ready, setReady] = useState<number>();
  const [hasFailed, setHasFailed] = useState(false);
  const fail = () => setHasFailed(true);
  const [width, height] = [size.width * scale, size.height * scale];
  const scales = ready && ready !== scale ? [ready, scale] : [scale];
  return (
    <div className="RemotePdf-pageWrap" data-page={number} style={{ width, height }}>
      {hasFailed && <p className="RemotePdf-pageFailed">{t('pdf.pageFailed', { number })}</p>}
      {isPainted &&
        !hasFailed &&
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
              onLoadError={fail}
              onRenderError={fail}
              onRenderSuccess={() => setReady(layer)}
            />
          </div>
        ))}
    </div>
  );
});

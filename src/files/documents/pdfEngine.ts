import { pdfjs } from 'react-pdf';
import 'react-pdf/dist/Page/AnnotationLayer.css';
import 'react-pdf/dist/Page/TextLayer.css';

/** The build puts the renderer's worker and data here. */
const folder = new URL(`assets/pdf/${pdfjs.version}/`, document.baseURI).href;

pdfjs.GlobalWorkerOptions.workerSrc = `${folder}worker.js`;

/** The files are other people's: nothing that they bring may run. One object, since a new one reads the file again. */
export const PDF_OPTIONS = {
  isEvalSupported: false,
  // Chinese reports often lack their fonts, and can't be read without these maps.
  cMapUrl: `${folder}cmaps/`,
  cMapPacked: true,
  standardFontDataUrl: `${folder}standard_fonts/`,
  wasmUrl: `${folder}wasm/`,
  iccUrl: `${folder}iccs/`,
};

/** Phones lose a picture that is larger. */
const MAX_PICTURE_PIXELS = 8_000_000;

/** How fine a page is painted: no finer than anybody sees, and no larger than a phone can hold. */
export function pixelRatioFor(width: number, height: number): number {
  return Math.min(window.devicePixelRatio || 1, 2, Math.sqrt(MAX_PICTURE_PIXELS / (width * height)));
}

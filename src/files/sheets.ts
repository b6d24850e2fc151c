import { inFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const fileSheets: SheetBodies = {
  citation: inFrame(() => import('./citation/CitationTableContent').then((m) => m.CitationTableContent)),
  'present-file': inFrame(() => import('./viewers/PresentFileViewer').then((m) => m.PresentFileViewer)),
};

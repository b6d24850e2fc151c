import { inFrame, ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const fileSheets: SheetBodies = {
  citation: inFrame(() => import('./citation/CitationTableContent').then((m) => m.CitationTableContent), {
    over: 'previews',
    layout: ({ flag }) => (flag === 'Kesh' ? 'table' : undefined),
  }),
  'present-file': inFrame(() => import('./viewers/PresentFileViewer').then((m) => m.PresentFileViewer), {
    over: 'previews',
  }),
  'files-create-folder': ownFrame(() =>
    import('./library/CreateFolderSheet').then((m) => m.CreateFolderSheet),
  ),
};

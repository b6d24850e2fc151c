import { inFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const workSheets: SheetBodies = {
  'work-list-actions': inFrame(
    () => import('./frame/WorkListActionPanel').then((m) => m.WorkListActionPanel),
    { layout: () => 'actions' },
  ),
};

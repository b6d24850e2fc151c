import type { SheetBodies } from '~/ui/sheet/sheetBodies';

export const marketSheets: SheetBodies = {};

/*
 * Registers the profile editor's sheet, whose module is imported on demand.
 */
import { ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const accountSheets: SheetBodies = {
  'profile-editor': ownFrame(() => import('./profile/HostProfileSheet').then((m) => m.HostProfileSheet)),
};

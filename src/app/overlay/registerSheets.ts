import { stepSheets } from '~/chat/render/steps/sheets';
import { meetingSheets } from '~/meeting/sheets';
import { registerSheetBodies } from '~/ui/sheet/sheetBodies';

registerSheetBodies({
  ...meetingSheets,
  ...stepSheets,
});

import { footerSheets } from '~/chat/render/footer/sheets';
import { stepSheets } from '~/chat/render/steps/sheets';
import { fileSheets } from '~/files/sheets';
import { meetingSheets } from '~/meeting/sheets';
import { registerSheetBodies } from '~/ui/sheet/sheetBodies';

registerSheetBodies({
  ...meetingSheets,
  ...fileSheets,
  ...stepSheets,
  ...footerSheets,
});

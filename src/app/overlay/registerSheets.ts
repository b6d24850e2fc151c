import { accountSheets } from '~/account/sheets';
import { shareSheets } from '~/chat/share/sheets';
import { footerSheets } from '~/chat/render/footer/sheets';
import { stepSheets } from '~/chat/render/steps/sheets';
import { fileSheets } from '~/files/sheets';
import { marketSheets } from '~/market/sheets';
import { meetingSheets } from '~/meeting/sheets';
import { taskSheets } from '~/tasks/sheets';
import { workSheets } from '~/work/sheets';
import { registerSheetBodies } from '~/ui/sheet/sheetBodies';

registerSheetBodies({
  ...meetingSheets,
  ...marketSheets,
  ...fileSheets,
  ...taskSheets,
  ...workSheets,
  ...stepSheets,
  ...footerSheets,
  ...shareSheets,
  ...accountSheets,
});

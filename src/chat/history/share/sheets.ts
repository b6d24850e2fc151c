import { inFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const shareSheets: SheetBodies = {
  'conversation-share': inFrame(() => import('./ConversationShareBody').then((m) => m.ConversationShareBody)),
  'file-share': inFrame(() => import('./file/FileShareSheetBody').then((m) => m.FileShareSheetBody), {
    over: 'previews',
  }),
};

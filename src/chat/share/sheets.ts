import { inFrame, ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const shareSheets: SheetBodies = {
  'chat-share': ownFrame(() => import('./ChatShareBody').then((m) => m.ChatShareBody)),
  'share-statistics': ownFrame(() =>
    import('./sheets/ShareStatisticsBody').then((m) => m.ShareStatisticsBody),
  ),
  'conversation-share': inFrame(() => import('./ConversationShareBody').then((m) => m.ConversationShareBody)),
  'file-share': inFrame(() => import('./file/FileShareSheetBody').then((m) => m.FileShareSheetBody), {
    over: 'previews',
  }),
};

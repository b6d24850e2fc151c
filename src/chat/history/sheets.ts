import { inFrame, ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const historySheets: SheetBodies = {
  'chat-share': ownFrame(() => import('./share/ChatShareBody').then((m) => m.ChatShareBody)),
  'share-statistics': ownFrame(() =>
    import('./sheets/ShareStatisticsBody').then((m) => m.ShareStatisticsBody),
  ),
  'conversation-share': inFrame(() =>
    import('./share/ConversationShareBody').then((m) => m.ConversationShareBody),
  ),
  'file-share': inFrame(() => import('./share/file/FileShareSheetBody').then((m) => m.FileShareSheetBody), {
    over: 'previews',
  }),
};

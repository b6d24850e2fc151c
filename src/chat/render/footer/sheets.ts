/*
 * Registers the feedback form as a sheet body, imported when its loader runs.
 */
import { inFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const footerSheets: SheetBodies = {
  'chat-feedback': inFrame(() => import('./feedback/FeedbackForm').then((m) => m.FeedbackForm), {
    isLocked: ({ busy }) => busy,
  }),
};

/*
 * Registers the sheet bodies for steps, each behind a dynamic import so that its code loads only
 * when the import function is called.
 */
import { inFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const stepSheets: SheetBodies = {
  'tool-result': inFrame(() => import('./results/ToolResultBody').then((m) => m.ToolResultBody), {
    layout: ({ isDataSearchTool }) => (isDataSearchTool ? 'search' : undefined),
  }),
  'team-overview': inFrame(() =>
    import('~/chat/render/tree/team/TeamCollaborationOverview').then((m) => m.TeamCollaborationOverview),
  ),
};

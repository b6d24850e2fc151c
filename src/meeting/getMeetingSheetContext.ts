export interface MeetingSheetContext {
  requestId: string;
  kind: 'ai' | 'upload' | 'date';
  language?: 'zh-CN' | 'en-US';
  /** The upload sheet without its tab for links. */
  uploadOnly?: boolean;
  startDate?: string;
  endDate?: string;
}

declare global {
  interface Window {
    /** "v1" where the host shows meeting sheets of its own. */
    __orvexMeetingSheetProtocol?: string;
    /** Set by the host, before the page starts, in the web view of such a sheet. */
    __orvexMeetingSheet?: Partial<MeetingSheetContext>;
  }
}

const isSheetContext = (value: Partial<MeetingSheetContext> | undefined): value is MeetingSheetContext =>
  typeof value?.requestId === 'string' && ['ai', 'upload', 'date'].includes(value.kind ?? '');

/** What the host's meeting sheet is to show, when the page is the content of one. */
export function getMeetingSheetContext(): MeetingSheetContext | null {
  const context = window.__orvexMeetingSheet;
  return window.__orvexMeetingSheetProtocol === 'v1' && isSheetContext(context) ? context : null;
}

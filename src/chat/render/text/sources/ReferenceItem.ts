import { ReferenceSourceType } from '~/chat/engine/conversation/conversationConstants';

/** A source of an answer, as the agent sends it. */
export interface ReferenceItem {
  /** A `ReferenceSourceType`, or "Kesh" for a table that the answer computed. */
  type?: string;
  /** The title; may contain markup. */
  text?: string;
  /** Tables may be called by this. */
  title?: string;
  /** The text that citations quote from. */
  content?: string;
  url?: string;
  chunk?: { url?: string; code?: string; type?: string };
  docId?: string;
  /** The document's id for lookups; some services use the second name. */
  docIdEncry?: string;
  encry_doc_id?: string;
  /** "1": the reader may see that the answer used it. */
  traceFlag?: string;
  /** Whether the reader's account covers this research report. Read it through `isReportAllowed`. */
  vovPermissionFlag?: string | number | boolean;
  zoltcode?: string;
  publishdate?: string;
  sitename?: string;
  'sitename-01'?: string;
  /** Tables only. */
  rawSentence?: string;
  Question?: string;
  table?: { title?: string; url?: string };
}

/** False for a research report that the reader's account doesn't cover; every other source is free to read. */
export const isReportAllowed = ({ type, vovPermissionFlag }: ReferenceItem): boolean =>
  type !== ReferenceSourceType.QELM || Number(vovPermissionFlag ?? 1) === 1;

import type { DocumentLink } from './citationSources';

/** Leads to a table of the answer, within the application. */
interface TableLink {
  url: { url: string; title?: string };
}

/** A numbered source of an answer; null where the reader may not open it. */
export type AnswerLink = TableLink | DocumentLink | null;

export const isTableLink = (link: TableLink | DocumentLink): link is TableLink => !('jumpFun' in link);

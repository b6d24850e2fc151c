import { requestGet, requestOther } from '~/app/net/requestLayer';
import type { ReferenceItem } from '../sources/ReferenceItem';

interface CitationTarget {
  /** The conversation. */
  thread_id: string;
  /** The task of the answer. */
  task_id: string;
}

/** Asks for the sources of a selected passage, answered at once, or of a whole file, which takes minutes. */
export type CitationRequest = CitationTarget &
  (
    | { mode: 'text'; content: string }
    /** The file's address on the product's own origin, and the sources to compare it with. */
    | { mode: 'file'; file_uri: string; ref_files?: ReferenceItem[] }
  );

/** Where in a source a passage rests. Some services send numbers as text. */
export interface TracedSpan {
  /** Position in the evidences, from 0. */
  index: number | string;
  /** In UTF-16 units of the source's content. */
  start: number | string;
  end: number | string;
}

/** The sources of one cited sentence. */
export interface ZoltCite {
  /** As it stands in the file. */
  sentence?: string;
  traced?: TracedSpan[];
}

/** A source that a selected passage rests on; some carry their texts one level deeper. */
export interface Evidence extends ReferenceItem {
  ref?: { content?: string; title?: string };
}

export interface CitationResult {
  /** False: the service refused, and `message` says why. */
  ok?: boolean;
  message?: string;
  /** "pending", "running", "done", "failed", or a word that is new to us. */
  status?: string;
  /** The job to ask about from now on. */
  task_id?: string;
  zolt_cites?: ZoltCite[];
  evidences?: Evidence[];
}

type Reply = CitationResult & { data?: CitationResult };

export async function requestCitation(params: CitationRequest): Promise<CitationResult> {
  const reply = await requestOther<Reply>({ url: '/api/chat/citation', method: 'POST', params });
  return reply.data ?? reply;
}

export interface CitationStatusQuery {
  task_id: string;
  file_uri: string;
}

/** Goes on when the reader leaves the screen: the page-wide abort doesn't reach it. */
export async function getCitationStatus(params: CitationStatusQuery): Promise<CitationResult> {
  const url = '/api/citation/status';
  const reply = await requestGet<Reply>({ url, params, useGlobalController: false });
  return reply.data ?? reply;
}

import { useEffect, useState } from 'react';
import { useLatest } from '~/app/net/useLatest';
import {
  type CitationResult,
  type CitationStatusQuery,
  getCitationStatus,
  requestCitation,
  type ZoltCite,
} from './citationApi';
import type { ReferenceItem } from '../sources/ReferenceItem';

const POLL_MS = 10_000;
/** About 25 minutes. */
const MAX_POLLS = 150;

/**
 * How far the trace of a file's sources is: undefined while nobody knows, null when there is none, "unknown" when it
 * took too long to follow, else the service's own word.
 */
export type CitationStatus = string | null | undefined;

interface FileTrace {
  status: CitationStatus;
  zoltCites: ZoltCite[];
  failMessage: string;
  /** What to ask about until the trace ends. */
  job?: CitationStatusQuery;
}

const NOT_CHECKED: FileTrace = { status: undefined, zoltCites: [], failMessage: '' };

function readTrace(
  status: CitationStatus,
  result: CitationResult = {},
  job?: CitationStatusQuery,
): FileTrace {
  const { zolt_cites: zoltCites = [], message: failMessage = '' } = result;
  if (status === 'pending' || status === 'running') return { ...NOT_CHECKED, status, job };
  return status === 'done' ? { status, zoltCites, failMessage: '' } : { ...NOT_CHECKED, status, failMessage };
}

/** Reports at intervals how a trace goes on. Returns the way to stop. */
function followTrace(job: CitationStatusQuery, report: (trace: FileTrace) => void): () => void {
  let polls = 0;
  let isFollowing = true;
  const ask = () =>
    getCitationStatus(job).then(
      (result) => readTrace(result.status || 'pending', result, job),
      () => readTrace('failed'),
    );
  const poll = async () => {
    polls += 1;
    const trace = polls > MAX_POLLS ? readTrace('unknown') : await ask();
    if (isFollowing) report(trace);
  };
  const timer = setInterval(poll, POLL_MS);
  void poll();
  return () => {
    isFollowing = false;
    clearInterval(timer);
  };
}

interface FileCitationOptions {
  /** Address of the file on the product's own origin. */
  fileUri: string;
  threadId?: string;
  taskId: string;
  /** The answer's sources, to compare the file with. */
  refFiles?: ReferenceItem[];
  enabled: boolean;
}

/** The sources behind a file that the agent wrote: found earlier, being traced, or to be traced on request. */
export function useFileCitation({ fileUri, threadId, taskId, refFiles, enabled }: FileCitationOptions) {
  const [{ job, ...trace }, setTrace] = useState(NOT_CHECKED);
  const [isStarting, setIsStarting] = useState(false);
  const latest = useLatest();

  useEffect(() => {
    const isLatest = latest();
    setTrace(NOT_CHECKED);
    if (!enabled || !fileUri || !taskId) return;
    const query = { task_id: taskId, file_uri: fileUri };
    getCitationStatus(query)
      .then((result) =>
        readTrace(result.status || null, result, { ...query, task_id: result.task_id || taskId }),
      )
      .catch(() => readTrace(null))
      .then((found) => isLatest() && setTrace(found));
  }, [fileUri, taskId, enabled, latest]);

  useEffect(() => job && followTrace(job, setTrace), [job]);

  const startCitation = async () => {
    if (!enabled || !fileUri) return;
    const isLatest = latest();
    setIsStarting(true);
    const started = await requestCitation({
      mode: 'file',
      thread_id: threadId || 'unknown',
      task_id: taskId || 'unknown',
      file_uri: fileUri,
      ...(refFiles?.length ? { ref_files: refFiles } : {}),
    }).then(
      (result) => {
        const status = result.ok === false ? 'failed' : result.status || 'failed';
        return readTrace(status, result, { task_id: result.task_id || taskId, file_uri: fileUri });
      },
      () => readTrace('failed'),
    );
    setIsStarting(false);
    if (isLatest()) setTrace(started);
  };

  return { ...trace, startCitation, isStarting };
}

import { resolveSessionId } from '~/app/net/resolveSessionId';
import type { NerList } from './NerEntity';
import { mapChunkEntities, mergeNerLists, splitNerChunks, type NerChunk } from './nerChunks';
import { requestNerEntities } from './requestNerEntities';

const MAX_REQUESTS = 3;
const TIMEOUT_MS = 1500;
const MAX_RESULTS = 64;

type Listener = (entities: NerList) => void;

interface Job {
  key: string;
  scope: string;
  text: string;
  listeners: Set<Listener>;
  requests: Set<AbortController>;
  isCancelled: boolean;
  /** Chunks that haven't ended yet. */
  open: number;
  hasFailed: boolean;
  found: NerList[];
}

/** Least recently used first. */
const results = new Map<string, NerList>();
const jobs = new Map<string, Job>();
const waiting: { job: Job; chunk: NerChunk }[] = [];
let running = 0;

function finishJob(job: Job): void {
  if (job.isCancelled) return;
  jobs.delete(job.key);
  if (job.scope !== resolveSessionId()) return;
  const entities = mergeNerLists(job.text, job.found);
  if (!job.hasFailed) {
    results.set(job.key, entities);
    if (results.size > MAX_RESULTS) results.delete(results.keys().next().value!);
  }
  for (const listener of job.listeners) listener(entities);
}

async function recognise({ job, chunk }: { job: Job; chunk: NerChunk }): Promise<void> {
  const request = new AbortController();
  job.requests.add(request);
  const timer = setTimeout(() => request.abort(), TIMEOUT_MS);
  try {
    const data = await requestNerEntities(chunk.text, request.signal, job.scope);
    job.found.push(mapChunkEntities(job.text, chunk, data));
  } catch {
    // Names without a link are still readable; the text is asked for again another time.
    job.hasFailed = true;
  }
  clearTimeout(timer);
  job.requests.delete(request);
}

function startRequests(): void {
  while (running < MAX_REQUESTS && waiting.length > 0) {
    const entry = waiting.shift()!;
    const { job } = entry;
    if (job.isCancelled) continue;
    running++;
    void recognise(entry).then(() => {
      running--;
      if (--job.open === 0) finishJob(job);
      startRequests();
    });
  }
}

function startJob(key: string, scope: string, text: string): Job {
  const chunks = splitNerChunks(text);
  const job: Job = {
    key,
    scope,
    text,
    listeners: new Set(),
    requests: new Set(),
    isCancelled: false,
    open: chunks.length,
    hasFailed: false,
    found: [],
  };
  jobs.set(key, job);
  waiting.push(...chunks.map((chunk) => ({ job, chunk })));
  return job;
}

function cancel(job: Job): void {
  job.isCancelled = true;
  jobs.delete(job.key);
  for (const request of job.requests) request.abort();
}

const nothing = () => undefined;

/** One queue for the whole application: a long history must not flood the service. */
export const nerQueue = {
  /** Calls back at most once, with the securities that the text names. `scope` is the session that asks. */
  subscribe(scope: string, text: string, callback: Listener): () => void {
    if (!scope || !text.trim() || scope !== resolveSessionId()) return nothing;
    const key = JSON.stringify([scope, text]);
    const known = results.get(key);
    if (known) {
      results.delete(key);
      results.set(key, known);
      callback(known);
      return nothing;
    }
    const job = jobs.get(key) ?? startJob(key, scope, text);
    // Of its own, so that the same callback may ask twice.
    const listener: Listener = (entities) => callback(entities);
    job.listeners.add(listener);
    startRequests();
    return () => {
      if (job.listeners.delete(listener) && job.listeners.size === 0 && jobs.get(key) === job) cancel(job);
    };
  },
};

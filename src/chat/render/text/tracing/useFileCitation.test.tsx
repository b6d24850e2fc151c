// @vitest-environment jsdom
import { act, useLayoutEffect } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import type { CitationResult } from './citationApi';
import { useFileCitation } from './useFileCitation';

const cites = [{ traced: [{ index: 0, start: 0, end: 4 }] }];
let citation: ReturnType<typeof useFileCitation>;
/** What the service answers, by file; a refused start is answered by `start`. */
let status: (file: string) => CitationResult | Promise<CitationResult>;
let start: CitationResult;
let asked: string[];

function Viewer({ file }: { file: string }) {
  const current = useFileCitation({ fileUri: file, taskId: 't1', enabled: true });
  useLayoutEffect(() => {
    citation = current;
  });
  return null;
}
const open = (file: string) => drawn(<Viewer file={file} />);
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  asked = [];
  vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
    if (init.method === 'POST') return Response.json(start);
    const query = new URL(address, 'https://orvex.example').searchParams;
    asked.push(`${query.get('task_id')} ${query.get('file_uri')}`);
    return Response.json({ data: await status(query.get('file_uri')!) });
  });
});
afterEach(async () => {
  vi.useRealTimers();
});

it('shows a finished trace at once and asks no further', async () => {
  status = () => ({ status: 'done', zolt_cites: cites });
  await open('a.md');
  await wait(60_000);
  expect(citation).toMatchObject({ status: 'done', zoltCites: cites });
  expect(asked).toHaveLength(1);
});

it('offers a trace where there is none, and says why one was refused', async () => {
  status = () => ({});
  await open('a.md');
  expect(citation.status).toBeNull();
  start = { ok: false, message: 'Too long' };
  await act(() => citation.startCitation());
  expect(citation).toMatchObject({ status: 'failed', failMessage: 'Too long', isStarting: false });
});

it('follows the job that the service names until it ends', async () => {
  let isDone = false;
  status = () => (isDone ? { status: 'done', zolt_cites: cites } : {});
  start = { ok: true, status: 'pending', task_id: 'job' };
  await open('a.md');
  await act(() => citation.startCitation());
  await wait(25_000);
  expect(citation.status).toBe('pending');
  isDone = true;
  await wait(10_000);
  expect(citation.zoltCites).toEqual(cites);
  await wait(60_000);
  expect(asked).toEqual(['t1 a.md', ...Array(4).fill('job a.md')]);
});

it('gives up after 150 questions', async () => {
  status = () => ({ status: 'running' });
  await open('a.md');
  await wait(1_490_000);
  expect(citation.status).toBe('running');
  await wait(10_000);
  expect(citation.status).toBe('unknown');
  expect(asked).toHaveLength(1 + 150);
});

it('drops what comes late for an earlier file', async () => {
  let answerLate = (_result: CitationResult) => {};
  status = (file) =>
    file === 'old.md' ? new Promise((resolve) => (answerLate = resolve)) : { status: 'failed' };
  await open('old.md');
  await open('new.md');
  answerLate({ status: 'done', zolt_cites: cites });
  await wait(20_000);
  expect(citation).toMatchObject({ status: 'failed', zoltCites: [] });
});

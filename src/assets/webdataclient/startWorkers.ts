import { DRUMO_BUILD, HQFORMAT_BUILD } from '../builds';
import type { WorkerRequests } from '../drumo/WorkerMessage';
import type { FormatRequests } from '../hqformat/FormatMessage';
import { WorkerLink, type Port } from './WorkerLink';

export type MarketLink = WorkerLink<WorkerRequests>;
export type FormatLink = WorkerLink<FormatRequests>;

/** A worker that has said nothing after this long doesn't run, whatever the browser claims. */
const LONGEST_START = 10_000;

/** One worker and one connection for all pages where the browser can share workers, one for this page otherwise. */
export async function startMarketWorker(assets: string): Promise<MarketLink> {
  const folder = `${assets}drumo/${DRUMO_BUILD}/`;
  if (typeof SharedWorker === 'function') {
    try {
      const worker = new SharedWorker(`${folder}drumo-shared-worker.js`);
      const link: MarketLink = new WorkerLink(worker.port as Port);
      const { data } = await firstWord(worker, link.answerTo('welcome'));
      await holdLifeLock((data as { clientId: string }).clientId);
      return link;
    } catch {
      // Some web views know the name and yet can't start one.
    }
  }
  const worker = new Worker(`${folder}drumo-web-worker.js`);
  const link: MarketLink = new WorkerLink(worker as Port);
  await firstWord(worker, link.request(link.nextId(), 'ping', undefined));
  return link;
}

export async function startFormatWorker(assets: string): Promise<FormatLink> {
  const worker = new Worker(`${assets}hqformat/${HQFORMAT_BUILD}/hqformat-web-worker.js`);
  const link: FormatLink = new WorkerLink(worker as Port);
  await firstWord(worker, link.request(link.nextId(), 'init', {}));
  return link;
}

/** Waits until a worker speaks. A script that can't be loaded shows only as an event, or not at all. */
async function firstWord<Word>(worker: AbstractWorker, word: Promise<Word>): Promise<Word> {
  let timer = 0;
  const failure = new Promise<never>((_, reject) => {
    worker.addEventListener('error', () => reject(new Error('the worker could not be started')), {
      once: true,
    });
    timer = window.setTimeout(() => reject(new Error('the worker is silent')), LONGEST_START);
  });
  try {
    return await Promise.race([word, failure]);
  } finally {
    clearTimeout(timer);
  }
}

/** Held until the page is gone, however it goes: a page that crashes can't say goodbye to the shared worker. */
async function holdLifeLock(name: string): Promise<void> {
  // Old web views have no locks, nor have pages on an insecure address.
  const { locks } = navigator as Partial<Navigator>;
  if (!locks) return;
  await new Promise<void>((held, failed) => {
    const hold = () => {
      held();
      return new Promise<never>(() => {});
    };
    locks.request(name, hold).catch(failed);
  });
}

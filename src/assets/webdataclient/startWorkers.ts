import { DRUMO_BUILD, HQFORMAT_BUILD } from '../builds';
import type { WorkerRequests } from '../drumo/WorkerMessage';
import type { FormatRequests } from './formatRequests';
import { WorkerLink, type Port } from './WorkerLink';

export type MarketLink = WorkerLink<WorkerRequests>;
export type FormatLink = WorkerLink<FormatRequests>;

/** A shared worker greets each page. One that stays silent this long doesn't run, whatever the browser claims. */
const GREETING_TIMEOUT = 10_000;

/** One worker and one connection for all pages where the browser can share workers, one for this page otherwise. */
export async function startMarketWorker(assets: string): Promise<MarketLink> {
  const folder = `${assets}drumo/${DRUMO_BUILD}/`;
  if (typeof SharedWorker === 'function') {
    try {
      return await greeted(new SharedWorker(`${folder}drumo-shared-worker.js`));
    } catch {
      // Some web views know the name and yet can't start one.
    }
  }
  return new WorkerLink(new Worker(`${folder}drumo-web-worker.js`) as Port);
}

export async function startFormatWorker(assets: string): Promise<FormatLink> {
  const worker = new Worker(`${assets}hqformat/${HQFORMAT_BUILD}/hqformat-web-worker.js`);
  const link: FormatLink = new WorkerLink(worker as Port);
  await Promise.race([link.request(link.nextId(), 'init', {}), failureOf(worker)]);
  return link;
}

async function greeted(worker: SharedWorker): Promise<MarketLink> {
  const link: MarketLink = new WorkerLink(worker.port as Port);
  let timer = 0;
  const silence = new Promise<never>((_, reject) => {
    timer = window.setTimeout(() => reject(new Error('the shared worker is silent')), GREETING_TIMEOUT);
  });
  try {
    await Promise.race([link.answerTo('welcome'), failureOf(worker), silence]);
    return link;
  } finally {
    clearTimeout(timer);
  }
}

/** A script that can't be loaded shows only as an event at the worker. */
function failureOf(worker: AbstractWorker): Promise<never> {
  return new Promise((_, reject) => {
    worker.addEventListener('error', () => reject(new Error('the worker could not be started')), {
      once: true,
    });
  });
}

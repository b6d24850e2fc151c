import { readFileSync } from 'node:fs';
import { expect, vi } from 'vitest';
import type { WorkerResponse } from '../../drumo/WorkerMessage';
import { writeMessagePack } from '../config/writeMessagePack';
import '../wasm/HQFormatWasm';
import { FormatWorker } from './FormatWorker';

const FOLDER = 'https://orvex.test/app/assets/hqformat/1/';
const source = (path: string) => readFileSync(new URL(`../${path}`, import.meta.url));
const packed = (path: string) => writeMessagePack(JSON.parse(source(path).toString()));

const files: Record<string, () => Uint8Array<ArrayBuffer>> = {
  'wasm/HQFormatWasm.wasm': () => new Uint8Array(source('../drumo/wasm/memory.wasm')),
  'config/CodeCategory.dat': () => new Uint8Array(packed('config/CodeCategory.json')),
  'config/FormatColumn.dat': () => new Uint8Array(packed('config/FormatColumn.json')),
  'config/FieldDefConfig.json': () => new Uint8Array(source('config/FieldDefConfig.json')),
};

/** A worker with the files beside its script, of which one may be missing, at the far end of a port. */
export function formatWorker(missing?: string) {
  vi.stubGlobal('self', { location: new URL(`${FOLDER}hqformat-web-worker.js`) });
  // The loader has run already, as an import above.
  vi.stubGlobal('importScripts', (url: string) => expect(url).toBe(`${FOLDER}wasm/HQFormatWasm.js`));
  const fetched = vi.fn(async (url: string) => {
    const path = url.slice(FOLDER.length);
    return path === missing ? new Response('', { status: 404 }) : new Response(files[path]());
  });
  vi.stubGlobal('fetch', fetched);

  const port = {
    onmessage: null as ((event: MessageEvent) => void) | null,
    // As a real port does: what is transferred is gone from the sender.
    postMessage: (message: unknown, transfer: Transferable[] = []) =>
      void worker.receive(structuredClone(message, { transfer })),
  };
  const worker = new FormatWorker((response, transfer) =>
    port.onmessage?.({ data: structuredClone(response, { transfer }) } as MessageEvent),
  );
  let count = 0;
  return {
    port,
    fetched,
    ask: (type: string, data?: unknown): Promise<WorkerResponse> =>
      new Promise((resolve) => {
        const requestId = `r${(count += 1)}`;
        const others = port.onmessage;
        port.onmessage = (event) => {
          const response = event.data as WorkerResponse;
          if (response.requestId !== requestId) return others?.(event);
          port.onmessage = others;
          return resolve(response);
        };
        port.postMessage({ messageType: 'rpc-request', requestId, type, data });
      }),
  };
}

import type { WorkbookSheet } from './WorkbookSheet';
import type { FromWorkbookWorker, ToWorkbookWorker } from './workbookWorker';

/** Reads a workbook, or a CSV file, beside the page's own thread. */
export function readWorkbook(file: Blob, isCsv: boolean, signal?: AbortSignal): Promise<WorkbookSheet[]> {
  const worker = new Worker(new URL('./workbookWorker.ts', import.meta.url));
  const stop = () => worker.terminate();
  signal?.addEventListener('abort', stop);
  return new Promise<WorkbookSheet[]>((resolve, reject) => {
    // The library shows it as it is, and its texts are Chinese.
    const fail = (cause: string) => reject(new Error('表格无法读取，请下载后查看', { cause }));
    worker.onmessage = ({ data }: MessageEvent<FromWorkbookWorker>) =>
      data.type === 'sheets' ? resolve(data.sheets) : fail(data.reason);
    worker.onerror = ({ message }) => fail(message);
    const request: ToWorkbookWorker = { file, isCsv };
    worker.postMessage(request);
  }).finally(() => {
    stop();
    signal?.removeEventListener('abort', stop);
  });
}

import { parseWorkbook } from './parseWorkbook';
import type { WorkbookSheet } from './WorkbookSheet';

export interface ToWorkbookWorker {
  file: Blob;
  isCsv: boolean;
}

export type FromWorkbookWorker =
  { type: 'sheets'; sheets: WorkbookSheet[] } | { type: 'failed'; reason: string };

const answer = (message: FromWorkbookWorker) => self.postMessage(message);

self.onmessage = async ({ data: { file, isCsv } }: MessageEvent<ToWorkbookWorker>) => {
  try {
    answer({ type: 'sheets', sheets: parseWorkbook(await file.arrayBuffer(), isCsv) });
  } catch (error) {
    answer({ type: 'failed', reason: String(error) });
  }
};

import type { LogRecordsMessage } from '../WorkerMessage';
import type { LogTransport } from './LogRecord';
import { logRuntime } from './logRuntime';
import { parseLogFlag } from './logSettings';

/** Hands the records of the quote-format worker to its page, once the page has said that it takes them. */
export const WorkerLogRelay: LogTransport = {
  send(record) {
    if (logRuntime() !== 'worker') return;
    if (!parseLogFlag(globalThis.__WEB_DATA_CLIENT_PAGE_LOG_HANDLER_RELAY__)) return;
    const message: LogRecordsMessage = {
      messageType: 'log-records',
      app: 'hqformat',
      runtime: 'worker',
      records: [record],
    };
    postMessage(message);
  },
};

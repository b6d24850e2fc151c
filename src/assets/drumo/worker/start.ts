/*
 * Starts the worker: it finds out which kind of worker it runs in, attaches logging for uncaught
 * errors and rejections, and hands over to the matching start function. The listeners come before
 * the start so that an error thrown there is logged as well.
 */
import { errorText } from '../errorText';
import { createScopeLogger } from '../logging/createScopeLogger';
import { withoutQuery } from '../logging/logFields';
import { logRuntime } from '../logging/logRuntime';
import { startDedicatedWorker } from './startDedicatedWorker';
import { startSharedWorker } from './startSharedWorker';

// Both worker scripts are built from here; the browser's kind of worker decides what this one is.
const isShared = logRuntime() === 'sharedworker';
const log = createScopeLogger(isShared ? 'Drumo.SharedWorker' : 'Drumo.WebWorker');

self.addEventListener('error', ({ message, filename, lineno, colno }) =>
  log.error('global error', { errorMessage: message, filename: withoutQuery(filename), lineno, colno }),
);
self.addEventListener('unhandledrejection', ({ reason }) =>
  log.error('unhandled promise rejection', { errorMessage: errorText(reason) }),
);

if (isShared) startSharedWorker();
else startDedicatedWorker();

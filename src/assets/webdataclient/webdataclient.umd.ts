/*
 * Publishes the library as one global object for pages that load it by a script tag. A single
 * DataClient is made on load, and the request classes handed out are bound to it, so that pages
 * pass only their options. Starting and restarting go through that client too.
 */
import { DataClient } from './DataClient';
import type { DataRequestOptions, HalvoWebDataClient } from './HalvoWebDataClient';
import { QueryRequest } from './QueryRequest';
import { registerFileCache } from './registerFileCache';
import { followPage, SubscribeRequest } from './SubscribeRequest';
import { ERROR, SUCCESS } from './TableReader';

/**
 * The browser sets currentScript only while a classic script first runs; read later, in a
 * callback, it would be null.
 */
const script = document.currentScript as HTMLScriptElement;
/** The library lies two folders below the one that holds the workers' folders. */
const assets = new URL(script.dataset.assetsBaseUrl ?? '../../', script.src).href;
const client = new DataClient(assets);

/**
 * Callers get true or false and need no catch: a failed start is logged here and doesn't reject.
 */
const succeeded = (start: Promise<void>) =>
  start.then(
    () => true,
    (error: unknown) => {
      console.warn('[HalvoWebDataClient] start failed:', error);
      return false;
    },
  );

const library: HalvoWebDataClient = {
  WebDataClient: {
    CallbackStatus: { SUCCESS, ERROR },
    FormatType: { ORIGIN: 'origin', LIST: 'list', CLIENT_FUNC: 'clientFunc', CHART: 'chart' },
  },
  initWebDataClient({ sessionKey }) {
    // Not awaited: it catches its own failures, so a slow or missing cache neither delays nor
    // fails the start.
    void registerFileCache(assets);
    return succeeded(client.start(sessionKey));
  },
  reconnectWebDataClient: ({ sessionKey }) => succeeded(client.restart(sessionKey)),
  isInitializedV2: () => client.workers !== null,
  isConnectedV2: () => client.connected,
  addConnectionFatalCallback: (callback) => void client.fatalCallbacks.push(callback),
  QueryRequestV2: class extends QueryRequest {
    constructor(options: DataRequestOptions) {
      super(client, options);
    }
  },
  SubscribeRequestV2: class extends SubscribeRequest {
    constructor(options: DataRequestOptions) {
      super(client, options);
    }
  },
};

followPage(window);
Object.assign(window, { HalvoWebDataClient: library });

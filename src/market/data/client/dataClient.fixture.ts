import { vi } from 'vitest';
import type {
  DataRequestOptions,
  FatalEvent,
  HalvoWebDataClient,
  QueryResult,
  QuoteRow,
  ResultCallback,
} from '~/assets/webdataclient/HalvoWebDataClient';

const SUCCESS = 0;

/** One request as the page made it. The test answers in the gateway's place. */
class FakeRequest {
  statement = '';
  isDestroyed = false;
  private callback: ResultCallback = () => {};

  constructor(readonly options: DataRequestOptions) {}

  send = async (statement: string) => void (this.statement = statement);
  onData = (callback: ResultCallback) => {
    this.callback = callback;
    return () => {};
  };
  destroy = async () => void (this.isDestroyed = true);

  push = (content: QuoteRow[]) => this.tell({ status: SUCCESS, data: { content, firstRow: 1, endRow: 1 } });
  fail = (message: string) =>
    this.tell({ status: 1, data: { content: [], firstRow: 0, endRow: 0 }, error: { code: 1, message } });
  private tell = (result: QueryResult) => this.callback(result);
}

/** Puts a market-data library into the page whose connection and answers the test decides. */
export function installDataClient() {
  const queries: FakeRequest[] = [];
  const subscriptions: FakeRequest[] = [];
  const connection = { isInitialized: false, isConnected: false };
  let tellFatal: (event: FatalEvent) => void = () => {};
  const start = async () => {
    connection.isInitialized = true;
    connection.isConnected = true;
    return true;
  };
  const library: HalvoWebDataClient = {
    WebDataClient: {
      CallbackStatus: { SUCCESS, ERROR: 1 },
      FormatType: { ORIGIN: 'origin', LIST: 'list', CLIENT_FUNC: 'clientFunc', CHART: 'chart' },
    },
    initWebDataClient: vi.fn(start),
    reconnectWebDataClient: vi.fn(start),
    isInitializedV2: () => connection.isInitialized,
    isConnectedV2: () => connection.isConnected,
    addConnectionFatalCallback: (callback) => void (tellFatal = callback),
    QueryRequestV2: class extends FakeRequest {
      query = this.send;
      constructor(options: DataRequestOptions) {
        super(options);
        queries.push(this);
      }
    },
    SubscribeRequestV2: class extends FakeRequest {
      subscribe = this.send;
      constructor(options: DataRequestOptions) {
        super(options);
        subscriptions.push(this);
      }
    },
  };
  window.HalvoWebDataClient = library;
  return {
    library,
    queries,
    subscriptions,
    /** The client tries to come back by itself. */
    lose: () => void (connection.isConnected = false),
    giveUp(event: object) {
      connection.isConnected = false;
      tellFatal(event as FatalEvent);
    },
  };
}

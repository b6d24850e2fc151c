import { HQFORMAT_BUILD, LATER_DRUMO_BUILD, LATER_HQFORMAT_BUILD } from '~/assets/builds';
import { BrowserLogStore } from '~/assets/drumo/logging/store/BrowserLogStore';
import type { SerializedTableFrame } from '~/assets/drumo/SerializedTableFrame';
import type { WorkerRequests } from '~/assets/drumo/WorkerMessage';
import type { FormatRequests, FormatResult } from '~/assets/hqformat/FormatMessage';
import { WorkerLink, type Port } from '~/assets/webdataclient/WorkerLink';
import { requestDataSessionId } from '~/market/data/client/OrvexSession';

const QUERY = "QVSELECT ZOLTCODE, MATCH ZCODES ('600519.SH') LATENCY(500 MS)";
const address = (path: string) => new URL(`assets/${path}`, document.baseURI).href;

const starts = {
  shared: () => new SharedWorker(address(`drumo/${LATER_DRUMO_BUILD}/drumo-shared-worker.js`)).port,
  dedicated: () => new Worker(address(`drumo/${LATER_DRUMO_BUILD}/drumo-web-worker.js`)),
  format: () => new Worker(address(`hqformat/${LATER_HQFORMAT_BUILD}/hqformat-web-worker.js`)),
  liveFormat: () => new Worker(address(`hqformat/${HQFORMAT_BUILD}/hqformat-web-worker.js`)),
};

/** A worker that no page loads by itself. */
class HandStartedWorker {
  private readonly port: Port;
  private readonly link: WorkerLink<WorkerRequests & FormatRequests>;

  constructor(kind: keyof typeof starts) {
    this.port = starts[kind]() as Port;
    this.link = new WorkerLink(this.port);
  }

  async configureLog(logConfig: object): Promise<void> {
    const requestId = this.link.nextId();
    const answer = this.link.answerTo(requestId);
    this.port.postMessage({ messageType: 'rpc-request', requestId, type: 'log-policy', logConfig }, []);
    await answer;
  }

  /** Returns the key of whoever is signed in, with which it has connected. */
  async connect(): Promise<string> {
    const sessionKey = await requestDataSessionId();
    const settings = { sessionKey, halvoAsPool: `ws://${location.host}` };
    await this.link.request(this.link.nextId(), 'init', settings);
    await this.link.request(this.link.nextId(), 'connect', settings);
    return sessionKey;
  }

  async query(): Promise<SerializedTableFrame> {
    return new Promise((resolve, reject) => {
      const onResult = ({
        serializedData,
        errInfo,
      }: {
        serializedData: SerializedTableFrame | null;
        errInfo: string;
      }) => (serializedData ? resolve(serializedData) : reject(new Error(errInfo)));
      this.link.request(this.link.nextId(), 'query', { sql: QUERY }, { onResult }).catch(reject);
    });
  }

  /** The table in a buffer of this size. */
  async format(table: SerializedTableFrame, bytes: number): Promise<FormatResult> {
    const dataBuffer = new ArrayBuffer(bytes);
    new Uint8Array(dataBuffer).set(new Uint8Array(table.resultSet.dataBuffer));
    const serializedData = { ...table, resultSet: { ...table.resultSet, dataBuffer } };
    await this.link.request(this.link.nextId(), 'init', {});
    return this.link.request(this.link.nextId(), 'format', { serializedData, needFormatFields: [] });
  }
}

const tools = { HandStartedWorker, BrowserLogStore };

declare global {
  interface Window {
    workerLog: typeof tools;
  }
}

window.workerLog = tools;

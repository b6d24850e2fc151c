import type {
  FromWorker,
  RpcRequest,
  TableResult,
  WorkerResponse,
  WorkerSystemEvent,
} from '../drumo/WorkerMessage';

/** A dedicated worker, or the port of a shared one. */
export interface Port {
  postMessage(message: unknown, transfer: Transferable[]): void;
  onmessage: ((event: MessageEvent) => void) | null;
  /** Ends a port. */
  close?(): void;
  /** Ends a dedicated worker. */
  terminate?(): void;
}

interface Extras {
  transfer?: Transferable[];
  /** Receives the tables that follow the answer, until `forget`. */
  onResult?: (result: TableResult) => void;
}

interface Waiting {
  resolve: (response: WorkerResponse) => void;
  reject: (error: Error) => void;
}

/** Without a word for this long while something is awaited, a worker is asked whether it still runs. */
const PATIENCE = 5_000;

/**
 * Pairs a worker's answers and results with the requests that caused them. `Known` tells for each type of request
 * what it carries and what its successful answer holds.
 */
export class WorkerLink<Known extends { [Type in keyof Known]: { data?: unknown; answer: unknown } }> {
  onNews: (event: WorkerSystemEvent) => void = () => {};
  private readonly answers = new Map<string, Waiting>();
  private readonly results = new Map<string, (result: TableResult) => void>();
  private count = 0;
  private heard = true;
  private isLost = false;

  constructor(private readonly port: Port) {
    port.onmessage = ({ data }) => this.receive(data as FromWorker);
  }

  /**
   * A worker that has crashed or hangs says nothing of it. Whoever follows is told once it stays silent although asked;
   * whatever waits for it fails then, and so does every later request.
   */
  followLife(onLost: () => void): void {
    let lookedAt = Date.now();
    let isAsked = false;
    const timer = setInterval(() => {
      const isLate = Date.now() - lookedAt > 2 * PATIENCE;
      lookedAt = Date.now();
      const isAwaited = this.answers.size + this.results.size > 0;
      // A page that slept has its messages still before it.
      if (this.heard || isLate || !isAwaited) {
        this.heard = false;
        isAsked = false;
      } else if (!isAsked) {
        isAsked = true;
        this.port.postMessage(
          { messageType: 'rpc-request', requestId: this.nextId(), type: 'ping', data: undefined },
          [],
        );
      } else {
        clearInterval(timer);
        this.lose();
        onLost();
      }
    }, PATIENCE);
  }

  /** The id under which the next request runs, so that its results can be dropped even before it is answered. */
  nextId(): string {
    this.count += 1;
    return `wdc-${this.count}`;
  }

  async request<Type extends keyof Known & string>(
    requestId: string,
    type: Type,
    data: Known[Type]['data'],
    { transfer = [], onResult }: Extras = {},
  ): Promise<Known[Type]['answer']> {
    if (this.isLost) throw silent();
    const answer = this.answerTo(requestId);
    if (onResult) this.results.set(requestId, onResult);
    const message: RpcRequest<Type, Known[Type]['data']> = {
      messageType: 'rpc-request',
      requestId,
      type,
      data,
    };
    this.port.postMessage(message, transfer);
    const { success, data: answered, error } = await answer;
    if (success) return answered as Known[Type]['answer'];
    this.results.delete(requestId);
    throw new Error(error ?? `${type} failed`);
  }

  /** The answer of a request, or the greeting that a shared worker sends unasked. */
  answerTo(requestId: string): Promise<WorkerResponse> {
    return new Promise((resolve, reject) => this.answers.set(requestId, { resolve, reject }));
  }

  forget(requestId: string): void {
    this.results.delete(requestId);
  }

  private lose(): void {
    this.isLost = true;
    this.port.onmessage = null;
    this.port.close?.();
    this.port.terminate?.();
    this.results.clear();
    this.answers.forEach(({ reject }) => reject(silent()));
    this.answers.clear();
  }

  private receive(message: FromWorker): void {
    this.heard = true;
    switch (message.messageType) {
      case 'rpc-response':
        this.answers.get(message.requestId)?.resolve(message);
        this.answers.delete(message.requestId);
        return;
      case 'event':
        this.results.get(message.requestId)?.(message.data);
        return;
      case 'system-event':
        this.onNews(message);
        return;
      case 'log-records':
    }
  }
}

const silent = () => new Error('the worker is silent');

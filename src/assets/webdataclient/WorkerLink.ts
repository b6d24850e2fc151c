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
}

interface Extras {
  transfer?: Transferable[];
  /** Receives the tables that follow the answer, until `forget`. */
  onResult?: (result: TableResult) => void;
}

/**
 * Pairs a worker's answers and results with the requests that caused them. `Known` tells for each type of request
 * what it carries and what its successful answer holds.
 */
export class WorkerLink<Known extends { [Type in keyof Known]: { data?: unknown; answer: unknown } }> {
  onNews: (event: WorkerSystemEvent) => void = () => {};
  private readonly answers = new Map<string, (response: WorkerResponse) => void>();
  private readonly results = new Map<string, (result: TableResult) => void>();
  private count = 0;

  constructor(private readonly port: Port) {
    port.onmessage = ({ data }) => this.receive(data as FromWorker);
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
    return new Promise((resolve) => this.answers.set(requestId, resolve));
  }

  forget(requestId: string): void {
    this.results.delete(requestId);
  }

  private receive(message: FromWorker): void {
    switch (message.messageType) {
      case 'rpc-response':
        this.answers.get(message.requestId)?.(message);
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

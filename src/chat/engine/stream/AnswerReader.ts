import type { A2AClient } from '../client/A2AClient';
import {
  handleStreamResponse,
  type StreamEventPayload,
  type StreamHandlers,
} from '../client/handleStreamResponse';
import type { JsonRpcRequest, StreamEvent } from '../protocol/StreamEvent';
import { isTurnEnding } from '../protocol/taskStates';
import type { UIState } from '../protocol/UIState';
import { UIStateBuilder } from './UIStateBuilder';

const isLastWord = ({ result }: StreamEvent): boolean => {
  if (result?.kind === 'task') return isTurnEnding(result.status?.state);
  return result?.kind === 'status-update' && !!result.final && isTurnEnding(result.status?.state);
};

/** A service that keeps the line open after its last word would otherwise be taken for a silent one. */
async function* untilLastWord(events: AsyncIterable<StreamEvent>): AsyncGenerator<StreamEvent> {
  for await (const event of events) {
    yield event;
    if (isLastWord(event)) return;
  }
}

interface AnswerListener {
  /** While it says no, whatever comes changes nothing. */
  isLive: () => boolean;
  /** Each event, before the tree grows by it. */
  onEvent: (payload: StreamEventPayload) => void;
  onTree: (uiState: UIState) => void;
  onError: NonNullable<StreamHandlers['onError']>;
}

/** Follows one request to an agent as far as the service's last word. Its events grow into one tree. */
export class AnswerReader {
  private readonly builder = new UIStateBuilder();
  private requestId = '';

  constructor(
    private readonly client: A2AClient,
    private readonly listener: AnswerListener,
  ) {}

  async read(request: JsonRpcRequest & { id: string }): Promise<void> {
    const { isLive, onEvent, onError } = this.listener;
    this.requestId = request.id;
    const grow = ({ parts, status }: StreamEventPayload) => {
      if (isLive()) this.builder.handleUIParts(parts, this.show, status);
    };
    await handleStreamResponse(untilLastWord(this.client.sendMessageStreaming(request)), {
      onEventStart: (payload) => {
        if (isLive()) onEvent(payload);
      },
      onMessage: grow,
      onArtifactUpdate: grow,
      onStatusUpdate: grow,
      onError,
    });
  }

  /** Shows what has arrived so far; what comes later is dropped. */
  flush(): void {
    this.builder.finish(this.show);
  }

  close(): void {
    this.client.cancelRequest(this.requestId);
  }

  private readonly show = (uiState: UIState): void => {
    if (this.listener.isLive()) this.listener.onTree(uiState);
  };
}

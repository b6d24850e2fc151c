import { A2AClient, type A2AClientOptions } from './A2AClient';
import { A2AClientError, A2AClientHTTPError, A2AClientJSONError, messageOf } from './a2aErrors';
import type { AgentCard } from '../protocol/AgentDescriptor';
import { withSessionRenewal, type SessionRecovery } from './sessionRenewal';

interface AgentCardResolverOptions extends SessionRecovery {
  baseUrl: string;
  agentCardPath?: string;
  fetchOptions?: RequestInit;
  getHeaders?: () => Record<string, string>;
}

/** Fetches the card by which an agent describes itself. */
export class AgentCardResolver {
  private readonly address: string;

  constructor(private readonly options: AgentCardResolverOptions) {
    const path = options.agentCardPath ?? '/.well-known/agent.json';
    this.address = `${options.baseUrl.replace(/\/$/, '')}/${path.replace(/^\//, '')}`;
  }

  async getAgentCard(httpOptions: RequestInit = {}): Promise<AgentCard> {
    try {
      return await withSessionRenewal(this.options, () => this.fetchCard(httpOptions));
    } catch (error) {
      console.error('getAgentCard error', error);
      if (error instanceof A2AClientError) throw error;
      if (error instanceof SyntaxError) {
        throw new A2AClientJSONError(`Failed to parse agent card: ${error.message}`);
      }
      throw new A2AClientHTTPError(503, `Network communication error: ${messageOf(error)}`);
    }
  }

  private async fetchCard(httpOptions: RequestInit): Promise<AgentCard> {
    const headers = new Headers(this.options.getHeaders?.());
    new Headers(httpOptions.headers).forEach((value, name) => headers.set(name, value));
    const response = await fetch(this.address, { ...this.options.fetchOptions, ...httpOptions, headers });
    if (!response.ok) {
      throw new A2AClientHTTPError(response.status, `Failed to fetch agent card: ${response.statusText}`);
    }
    return response.json();
  }
}

export async function getClientFromAgentCardUrl({
  httpOptions,
  businessCode,
  ...options
}: AgentCardResolverOptions & {
  httpOptions?: RequestInit;
  businessCode?: A2AClientOptions['businessCode'];
}): Promise<A2AClient> {
  const agentCard = await new AgentCardResolver(options).getAgentCard(httpOptions);
  const { fetchOptions, getHeaders, recoverSession, sessionErrorCodes, maxSessionRecoveryRetries } = options;
  return new A2AClient({
    agentCard,
    businessCode,
    fetchOptions,
    getHeaders,
    recoverSession,
    sessionErrorCodes,
    maxSessionRecoveryRetries,
  });
}

import { type Fields, isRecord, recordOf, recordsOf, textOf } from '~/app/base/records/read';
import { callService, type ServiceCall } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import type { AgentDescriptor } from '~/chat/engine/protocol/AgentDescriptor';

/** A user's own agent, with the one conversation that it carries on. */
export interface VirtualAgent extends AgentDescriptor {
  /** "" when the service has none for it; it then can't be opened. */
  agentId: string;
  contextId: string;
  name: string;
  question: string;
  updateDate: string;
}

/** Agents, or anchors: agents that are tied to one subject, such as an index. */
export const AGENT_TYPES = { agent: 1, anchor: 0 } as const;

export interface IndexSuggestion {
  zoltCode: string;
  name: string;
}

/** One field of the form in which an anchor is made, with what was entered. */
export interface AnchorValue {
  key: string;
  value: string;
  /** Holds the code of the index. */
  keyFlag: boolean;
  /** Holds its name. */
  nameFlag: boolean;
}

const BASE = '/a2a-universal/nginx-api/virtual-agent';
/** Longer than anybody waits. */
const LONGEST_LIST = 1000;

const post = <Data>(path: string, call: Omit<ServiceCall<Data>, 'url' | 'method' | 'send'>) =>
  callService({ ...call, url: `${BASE}/${path}`, method: 'POST', send: requestOther });

function readAgent(record: object): VirtualAgent {
  const { agentId, contextId, name, question, updateDate } = record as Fields;
  return {
    ...record,
    agentId: textOf(agentId),
    contextId: textOf(contextId),
    name: textOf(name),
    question: textOf(question),
    updateDate: textOf(updateDate),
  };
}

export function listVirtualAgents(
  params: { type: 0 | 1; businessCode?: number | string },
  signal?: AbortSignal,
): Promise<VirtualAgent[]> {
  return post('list', {
    params: { pageNum: 1, pageSize: LONGEST_LIST, ...params },
    signal,
    repeats: true,
    read: (data) => {
      const { list } = recordOf(data);
      if (!Array.isArray(list)) throw new Error('Invalid list of agents');
      return recordsOf(list as object[]).map(readAgent);
    },
  });
}

export function addVirtualAgent(params: {
  businessCode: number | string;
  params: AnchorValue[];
}): Promise<VirtualAgent> {
  return withTimeLimit((signal) =>
    post('add', {
      params,
      signal,
      read: (data) => {
        if (!isRecord(data)) throw new Error('The new agent is missing');
        return readAgent(data);
      },
    }),
  );
}

export const deleteVirtualAgent = (id: string): Promise<void> =>
  withTimeLimit((signal) => post(encodeURIComponent(id), { signal, read: () => undefined }));

export function suggestIndexCodes(key: string, signal?: AbortSignal): Promise<IndexSuggestion[]> {
  return post('key-spirit/simplified', {
    params: { locale: 0, key },
    signal,
    repeats: true,
    read: (data) => {
      const { data: inner, list } = recordOf(data);
      const found = [data, inner, list].find(Array.isArray) as object[] | undefined;
      return recordsOf(found).map((entry) => {
        const { zoltCode, name } = entry as Fields;
        return { zoltCode: textOf(zoltCode), name: textOf(name) };
      });
    },
  });
}

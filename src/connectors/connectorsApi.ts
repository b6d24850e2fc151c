import { sessionHeaders } from '~/app/net/sessionHeaders';
import { type Fields, isRecord, recordOf, textOf, textFieldsOf } from '~/app/base/records/read';
import { requestGet, requestOther } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { sendOnce } from '~/app/net/sendOnce';
import { toApiUrl } from '~/app/net/toApiUrl';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import type { Connector, IngestRequest, MediaChannel } from './Connector';

const PLATFORM = '/api/platform/';
const CONNECTORS = `${PLATFORM}connectors`;
const FEISHU = `${PLATFORM}feishu`;
const MEDIA = '/api/connectors/media';

/** The platform confirms with code 200; older paths may leave the code out. */
export function unwrapConnectorReply(reply: unknown, path: string): unknown {
  const { success, error, code, message, data } = recordOf(reply);
  const hasCode = (code ?? undefined) !== undefined;
  const accepted = path.startsWith(PLATFORM) ? ['200'] : ['0', '200'];
  const isRefused = !reply || success === false || !!error;
  const isAccepted = hasCode ? accepted.includes(String(code)) : !path.startsWith(PLATFORM);
  if (isRefused || !isAccepted) throw new Error(textOf(message) || 'Invalid connector response');
  return data === undefined ? reply : data;
}

async function read(url: string, params?: object): Promise<unknown> {
  const reply = await requestGet<unknown>({ url, params, useGlobalController: false });
  return unwrapConnectorReply(reply, url);
}

async function write(url: string, params: object = {}): Promise<unknown> {
  const options = { url, method: 'POST', params, useGlobalController: false, retryOnSessionError: false };
  const reply = await sendOnce(
    () => withTimeLimit((signal) => requestOther<unknown>({ ...options, signal })),
    `connectors:POST:${url}`,
  );
  return unwrapConnectorReply(reply, url);
}

function recordsWith<Entry>(list: unknown, key: string): Entry[] {
  const isWhole = Array.isArray(list) && list.every((entry) => isRecord(entry) && !!entry[key]);
  if (!isWhole) throw new Error('Invalid connector records');
  return list as Entry[];
}

const hasSoundForm = ({ display }: Connector): boolean => {
  const fields: unknown = display?.authForm?.fields ?? [];
  return Array.isArray(fields) && fields.every((field) => isRecord(field) && !!field.key);
};

const connectorPath = (code: string, action: string) => `${CONNECTORS}/${encodeURIComponent(code)}/${action}`;

/** The platform that keeps the user's connectors, and the one for channels of WeChat. */
export const connectorsApi = {
  async list(keyword = ''): Promise<Connector[]> {
    const connectors = recordsWith<Connector>(await read(CONNECTORS, { keyword }), 'connectorCode');
    if (!connectors.every(hasSoundForm)) throw new Error('Invalid credential form');
    return connectors;
  },
  credential: (code: string, fields: Record<string, string>) =>
    write(connectorPath(code, 'credential'), { fields }),
  enable: (code: string) => write(connectorPath(code, 'enable')),
  disable: (code: string) => write(connectorPath(code, 'disable')),
  revoke: (code: string) => write(connectorPath(code, 'revoke')),

  /** Gives the page on which the user agrees; from there he comes back to `frontendRedirectUrl`. */
  async authorize(connectorCode: string, frontendRedirectUrl: string): Promise<{ authorizeUrl: string }> {
    const params = { connectorCode, scopeProfile: 'default', frontendRedirectUrl };
    const { authorizeUrl } = textFieldsOf(
      await write(`${CONNECTORS}/oauth/authorize-url`, params),
      'authorizeUrl',
    );
    return { authorizeUrl };
  },
  /** Hands in what the user came back with; it serves once. */
  async complete(query: string, sessionId = resolveSessionId()): Promise<Fields> {
    const response = await fetch(`${toApiUrl(`${CONNECTORS}/oauth/callback`)}${query}`, {
      credentials: 'include',
      headers: sessionHeaders(sessionId),
    });
    if (!response.ok) throw new Error(`HTTP_${response.status}`);
    const reply = recordOf(await response.json());
    if (!reply.success) throw new Error(textOf(reply.message) || 'Authorization failed');
    return reply;
  },

  async startFeishu() {
    const data = recordOf(await write(`${FEISHU}/app-registration/start`));
    const { registrationId, launchUrl, expireAt } = textFieldsOf(
      data,
      'registrationId',
      'launchUrl',
      'expireAt',
    );
    return { registrationId, launchUrl, expireAt, expireIn: Number(data.expireIn) || 0 };
  },
  async feishuStatus(registrationId: string) {
    const data = await read(`${FEISHU}/app-registration/status`, { registrationId });
    const { status, phase, appId } = textFieldsOf(data, 'status', 'phase', 'appId');
    return { status, phase, appId };
  },
  async authorizeFeishu(appId: string): Promise<{ authorizeUrl: string }> {
    const { authorizeUrl } = textFieldsOf(
      await write(`${FEISHU}/oauth/authorize-url`, { appId }),
      'authorizeUrl',
    );
    return { authorizeUrl };
  },

  async mediaHome() {
    const { subscriptions, recommendations } = recordOf(await read(`${MEDIA}/home`));
    return {
      subscriptions: recordsWith<MediaChannel>(subscriptions, 'channelId'),
      recommendations: recordsWith<MediaChannel>(recommendations, 'channelId'),
    };
  },
  async mediaSearch(query: string): Promise<MediaChannel[]> {
    const params = { query, channelType: 'WECHAT', page: 1, pageSize: 20 };
    return recordsWith(recordOf(await read(`${MEDIA}/search`, params)).channels, 'channelId');
  },
  subscribe: (channelId: string) => write(`${MEDIA}/subscribe`, { channelId }),
  unsubscribe: (channelId: string) => write(`${MEDIA}/unsubscribe/${encodeURIComponent(channelId)}`),
  /** Asks that the agent may read a channel. */
  ingest: ({ channelId, channelType, channelIdentity, channelName, channelDesc, avatarUrl }: MediaChannel) =>
    write(`${MEDIA}/ingest`, {
      channelType: channelType || 'WECHAT',
      channelIdentity: channelIdentity || channelId,
      channelName: channelName || channelIdentity || channelId,
      channelDesc,
      avatarUrl,
    }),
  async ingestRequests(): Promise<IngestRequest[]> {
    const requests = await read(`${MEDIA}/ingest`);
    if (!Array.isArray(requests) || !requests.every(isRecord)) throw new Error('Invalid ingest records');
    return requests;
  },
};

export type ConnectorsApi = typeof connectorsApi;

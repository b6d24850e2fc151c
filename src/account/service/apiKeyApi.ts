import { isRecord, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { callService } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';

export interface ApiKey {
  id: number;
  /** The service hides its middle; the whole key comes only from `copyApiKey`. */
  maskedApiKey: string;
}

const readId = (value: unknown): number | undefined => {
  const id = numberOf(value);
  return id !== undefined && Number.isSafeInteger(id) && id > 0 ? id : undefined;
};

/** Anything but a clear yes is a failure. */
function assertDone(reply: unknown): void {
  const { success, code } = recordOf(reply);
  if (success !== true || code !== 0) throw new Error('API key response did not confirm success');
}

export const listApiKeys = (): Promise<ApiKey[]> =>
  callService({
    url: '/api/api-key/list',
    useGlobalController: false,
    read: (data, reply) => {
      assertDone(reply);
      if (!Array.isArray(data)) throw new Error('No list of API keys');
      return listOf(data)
        .filter(isRecord)
        .flatMap((key) => {
          const id = readId(key.id);
          return id ? [{ id, maskedApiKey: textOf(key.maskedApiKey) }] : [];
        });
    },
  });

const post = <Data>(path: string, params: object, read: (data: unknown) => Data): Promise<Data> =>
  callService({
    url: `/api/api-key/${path}`,
    method: 'POST',
    params,
    send: requestOther,
    read: (data, reply) => {
      assertDone(reply);
      return read(data);
    },
  });

export const createApiKey = (keyName = ''): Promise<void> =>
  post('create', { keyName }, (data) => {
    if (!readId(recordOf(data).id)) throw new Error('No API key was made');
  });

/** The whole key, for the clipboard alone. */
export const copyApiKey = (id: number): Promise<string> =>
  post(`${id}/copy`, {}, (data) => {
    const { apiKey } = recordOf(data);
    if (typeof apiKey !== 'string' || !apiKey) throw new Error('The API key is missing');
    return apiKey;
  });

export const deleteApiKey = (id: number): Promise<void> => post(`${id}/delete`, {}, () => undefined);

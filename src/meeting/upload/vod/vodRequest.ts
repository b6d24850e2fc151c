import { type Fields, recordOf } from '~/app/base/records/read';
import { VOD_HOSTS } from '~/app/base/settings';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { asText } from '../../records/rowValues';

export class VodServiceError extends Error {
  constructor(
    message: string,
    /** 500 for everything that isn't an answer. */
    readonly code: number,
    cause?: unknown,
  ) {
    super(message, { cause });
    this.name = 'VodServiceError';
  }
}

/** The host that has answered last serves all uploads of the page. */
let host = 0;

export const switchVodHost = (): void => {
  host = (host + 1) % VOD_HOSTS.length;
};

export type VodAction = 'PrepareUploadUGC' | 'ApplyUploadUGC' | 'CommitUploadUGC';

interface VodRequestOptions {
  limitMs: number;
  /** Only the first host knows the regions. */
  isMainHost?: boolean;
}

/** Asks the service for video on demand. Throws a `VodServiceError`. */
export async function vodRequest(
  action: VodAction,
  body: object,
  { limitMs, isMainHost = false }: VodRequestOptions,
): Promise<Fields> {
  const url = `${VOD_HOSTS[isMainHost ? 0 : host]}/v3/index.php?Action=${action}`;
  let reply: Fields;
  try {
    reply = await withTimeLimit(async (signal) => {
      const response = await fetch(url, {
        method: 'POST',
        credentials: 'omit',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify(body),
        signal,
      });
      if (!response.ok) throw new Error(`HTTP_${response.status}`);
      return recordOf(await response.json());
    }, limitMs);
  } catch (cause) {
    throw new VodServiceError(asText(Object(cause).message), 500, cause);
  }
  const code = Number(reply.code);
  if (code !== 0) throw new VodServiceError(asText(reply.message), code);
  return recordOf(reply.data);
}

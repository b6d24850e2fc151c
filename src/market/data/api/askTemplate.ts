import { request } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';

/** Texts that editors keep as templates, such as "templateId:A302 AND arg:600000.SH". */
export const askTemplate = (
  condition: string,
  options: { headers?: Record<string, string>; signal?: AbortSignal } = {},
): Promise<unknown> =>
  request({
    ...options,
    url: '/smarteditor/usertemplate/data/getMetaKg',
    method: 'POST',
    params: { sessionId: resolveSessionId(), condition },
    credentials: 'include',
    swallowHttpError: false,
    useGlobalController: false,
    // It only reads.
    retryOnSessionError: true,
  });

import { callService } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';

/** Texts that editors keep as templates; `condition` names one, such as "templateId:A302 AND arg:600000.SH". */
export const askTemplate = (
  condition: string,
  options: { signal?: AbortSignal; useGlobalController?: boolean } = {},
): Promise<unknown> =>
  callService({
    ...options,
    url: `${window.location.origin}/smarteditor/usertemplate/data/getMetaKg`,
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    repeats: true,
    // The service goes by the session in the body: a repeated question names the new one.
    send: (parts) => requestOther({ ...parts, params: { sessionId: resolveSessionId(), condition } }),
    read: (_data, reply) => reply,
  });

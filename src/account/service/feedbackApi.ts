import type { AccountScope } from '~/app/net/accountScope';
import { callService } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { assertCodeZero } from './assertCodeZero';

interface Sender {
  /** For whom it is written; the present user by default. */
  scope?: AccountScope;
  signal?: AbortSignal;
}

/** Leaving the screen doesn't take feedback back. */
const submit = (url: string, params: object, { scope, signal }: Sender): Promise<void> =>
  runAccountScopedRequest(
    () =>
      callService({
        url,
        method: 'POST',
        params,
        signal,
        send: requestOther,
        useGlobalController: false,
        read: assertCodeZero,
      }),
    { scope, write: true },
  );

/** What users wish for or find wanting; `source` is the screen on which it was written. */
export const submitAppFeedback = (
  feedback: { source: string; content: string; type?: string; images?: string[] },
  sender: Sender = {},
): Promise<void> => submit('/api/feedback/app', feedback, sender);

export const submitAgentFeedback = (
  feedback: { agentId: string; [name: string]: unknown },
  sender: Sender = {},
): Promise<void> => submit('/api/agent/feedback/submit', feedback, sender);

/** On the page's origin or elsewhere on the web. */
const isPictureAddress = (value: unknown): value is string =>
  typeof value === 'string' && /^(https?:\/\/|\/(?!\/))/i.test(value);

/** The pictures' addresses, in the order of the files. */
export async function uploadFeedbackImages(
  files: readonly Blob[],
  { scope, signal }: Sender = {},
): Promise<string[]> {
  if (!files.length) return [];
  const form = new FormData();
  for (const file of files) form.append('files', file);
  const upload = () =>
    callService({
      url: '/api/upload/image',
      method: 'POST',
      params: form,
      signal,
      send: requestOther,
      useGlobalController: false,
      read: (data, reply) => {
        assertCodeZero(data, reply);
        if (!Array.isArray(data) || data.length !== files.length || !data.every(isPictureAddress))
          throw new Error('Incomplete image upload');
        return data;
      },
    });
  return runAccountScopedRequest(upload, { scope, write: true });
}

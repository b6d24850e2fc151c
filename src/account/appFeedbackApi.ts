import { recordOf } from '~/app/base/records/read';
import { callService } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';

interface AppFeedback {
  /** The screen on which it was written. */
  source: string;
  content: string;
}

/** What users wish for or find wanting. Leaving the screen doesn't take it back. */
export async function submitAppFeedback(feedback: AppFeedback): Promise<void> {
  const submit = () =>
    callService({
      url: '/api/feedback/app',
      method: 'POST',
      params: feedback,
      send: requestOther,
      useGlobalController: false,
      read: (data, reply) => {
        const { code, error } = recordOf(reply);
        if (code !== 0 || error || data === false) throw new Error('Invalid feedback response');
      },
    });
  await runAccountScopedRequest(submit, { write: true });
}

import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { requestOther } from '~/app/net/requestLayer';

interface TaskRecord {
  /** The kind of scheduled task. */
  source: string;
  contextId: string;
  businessCode: number | string;
}

/** The user has read what a scheduled task has found out. */
export async function markTaskRecordRead(record: TaskRecord): Promise<void> {
  const reply = await runAccountScopedRequest(
    () =>
      requestOther<ApiEnvelope<{ contextId?: string }>>({
        url: '/api/scheduled/records/mark-read',
        method: 'POST',
        params: record,
        useGlobalController: false,
      }),
    { write: true },
  );
  if (!isSuccess(reply)) throw new Error(reply?.message || 'Read confirmation failed');
  if ((reply.data?.contextId ?? record.contextId) !== record.contextId)
    throw new Error('Read confirmation context mismatch');
}

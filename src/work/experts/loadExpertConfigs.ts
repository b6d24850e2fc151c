/*
 * Fetches the list of experts and throws when the reply isn't a success, with the service's
 * message where there is one.
 */
import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { requestGet } from '~/app/net/requestLayer';
import type { ExpertConfig } from './expertRecords';

/** The experts that the user may talk to. */
export async function loadExpertConfigs(): Promise<ExpertConfig[]> {
  const reply = await requestGet<ApiEnvelope<ExpertConfig[]>>({
    url: '/api/v0/sk/agent/configs',
    useGlobalController: false,
  });
  if (!isSuccess(reply)) throw new Error(reply?.message || 'Expert request failed');
  // A successful reply without data counts as no experts.
  return reply.data ?? [];
}

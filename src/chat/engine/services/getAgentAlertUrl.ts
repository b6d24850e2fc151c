import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { requestOther } from '~/app/net/requestLayer';
import { pathSegment } from './pathSegment';

/** Asked when the chat opens, long before anything else about conversations. */
export const getAgentAlertUrl = (agentId: string): Promise<ApiEnvelope<{ url?: string }>> =>
  requestOther({ url: `/api/agents/${pathSegment(agentId)}/alert-url`, method: 'GET' });

import { callService } from '~/app/net/callService';

export const getAiInsightDetail = (params: { zoltCode: string; detailId: string }): Promise<unknown> =>
  callService({
    url: '/api/assets/stock-detail/qarn-kv5/ai-insight/detail',
    params,
    read: (_data, reply) => reply,
  });
